using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using Jint;
using Jint.Native;
using Jint.Runtime.Descriptors;
using Jint.Runtime.Interop;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>The small part of the document that scripts see: finding elements, reading and writing their texts and attributes.</summary>
sealed class PageDocument
{
    readonly JsEngine engine;
    readonly Dictionary<IElement, JsObject> known = [];

    public PageDocument(JsEngine engine, IHtmlDocument html)
    {
        this.engine = engine;
        Html = html;
        Object = new JsObject(engine);
        Property(Object, "title", () => html.Title ?? "", text => html.Title = text);
        Property(Object, "body", () => Wrap(html.Body), null);
        Method(Object, "getElementById", id => Wrap(html.GetElementById(id)));
        AddQueries(Object, html);
    }

    public IHtmlDocument Html { get; }
    public JsObject Object { get; }
    public int Changes { get; private set; }

    /// <summary>The same element is the same object each time, so that scripts may compare them and keep things in them.</summary>
    JsValue Wrap(IElement? element)
    {
        if (element == null)
            return JsValue.Null;
        if (known.TryGetValue(element, out var found))
            return found;
        var made = known[element] = new JsObject(engine);
        made.Set("tagName", element.TagName);
        Property(made, "id", () => element.Id ?? "", text => element.Id = text);
        Property(made, "className", () => element.ClassName ?? "", text => element.ClassName = text);
        Property(made, "textContent", () => element.TextContent, text => element.TextContent = text);
        Property(made, "innerHTML", () => element.InnerHtml, text => element.InnerHtml = text);
        Property(made, "dataset", () => Data(element), null);
        Method(made, "getAttribute", name => element.GetAttribute(name) is { } text ? text : JsValue.Null);
        Method(made, "removeAttribute", name =>
        {
            Changes++;
            element.RemoveAttribute(name);
            return JsValue.Undefined;
        });
        made.Set("setAttribute", new ClrFunction(engine, "setAttribute", (_, values) =>
        {
            Changes++;
            element.SetAttribute(values[0].ToString(), values[1].ToString());
            return JsValue.Undefined;
        }));
        AddQueries(made, element);
        return made;
    }

    JsObject Data(IElement element)
    {
        var data = new JsObject(engine);
        foreach (var (name, text) in ((IHtmlElement)element).Dataset)
            data.Set(name, text);
        return data;
    }

    void AddQueries(JsObject target, IParentNode node)
    {
        Method(target, "querySelector", selector => Wrap(node.QuerySelector(selector)));
        Method(target, "querySelectorAll", selector => new JsArray(engine, node.QuerySelectorAll(selector).Select(Wrap).ToArray()));
    }

    void Method(JsObject target, string name, Func<string, JsValue> call) =>
        target.Set(name, new ClrFunction(engine, name, (_, values) => call(values.Length > 0 ? values[0].ToString() : "")));

    void Property(JsObject target, string name, Func<JsValue> get, Action<string>? set) =>
        target.DefineOwnProperty(name, new GetSetPropertyDescriptor(
            new ClrFunction(engine, name, (_, _) => get()),
            set == null ? null : new ClrFunction(engine, name, (_, values) =>
            {
                Changes++;
                set(values[0].ToString());
                return JsValue.Undefined;
            }), enumerable: true));
}
