/*
 * Gives a page's scripts JavaScript objects through which they read and change the parsed HTML.
 * The constructor builds the document object; an element gets its object in Wrap, when a script
 * first reaches it. The accessors and methods on both go to the AngleSharp tree when they are
 * called, so they show its state at that moment. Writes made through them raise Changes, and a
 * script element that is newly placed waits in Added until Page.Step takes it out and runs it.
 */
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using Jint.Native;
using Jint.Runtime;
using Jint.Runtime.Descriptors;
using Jint.Runtime.Interop;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>
/// The small part of the document that scripts see: finding, making and placing elements, reading and writing their texts and attributes.
/// </summary>
sealed class PageDocument
{
    readonly JsEngine engine;
    readonly PageEvents events;
    /// <summary>
    /// The two directions of one pairing, filled together in Wrap: from element to object for
    /// results, from object to element for arguments. Entries stay when an element leaves the tree,
    /// so it can be put back as the same object.
    /// </summary>
    readonly Dictionary<IElement, JsObject> known = [];
    readonly Dictionary<JsValue, IElement> elements = [];

    /// <summary>A script runs once, however often it is moved.</summary>
    readonly HashSet<IHtmlScriptElement> ran;

    public PageDocument(JsEngine engine, IHtmlDocument html, PageEvents events)
    {
        this.engine = engine;
        this.events = events;
        Html = html;
        // Scripts from the parsed text count as run from the start, because Page.Start executes
        // them itself; moving one later does not queue it.
        ran = [.. html.Scripts];
        Object = new JsObject(engine);
        events.Offer(Object);
        Property(Object, "documentElement", () => Wrap(html.DocumentElement), null);
        Property(Object, "head", () => Wrap(html.Head), null);
        Method(Object, "createElement", tag => Wrap(html.CreateElement(tag)));
        Method(Object, "getElementsByTagName", tag => List(html.GetElementsByTagName(tag)));
        Property(Object, "title", () => html.Title ?? "", text => html.Title = text);
        Property(Object, "body", () => Wrap(html.Body), null);
        Method(Object, "getElementById", id => Wrap(html.GetElementById(id)));
        AddQueries(Object, html);
    }

    public IHtmlDocument Html { get; }
    public JsObject Object { get; }
    /// <summary>
    /// Raised before the write is tried, so a write that fails or sets the same value counts too.
    /// </summary>
    public int Changes { get; private set; }

    /// <summary>Scripts that have been added since the page was read, and that have not run yet.</summary>
    public Queue<(IHtmlScriptElement Element, JsObject Object)> Added { get; } = [];

    /// <summary>The same element is the same object each time, so that scripts may compare them and keep things in them.</summary>
    JsValue Wrap(IElement? element)
    {
        if (element == null)
            return JsValue.Null;
        if (known.TryGetValue(element, out var found))
            return found;
        var made = known[element] = new JsObject(engine);
        elements[made] = element;
        events.Offer(made);
        made.Set("tagName", element.TagName);
        Property(made, "id", () => element.Id ?? "", text => element.Id = text);
        Property(made, "className", () => element.ClassName ?? "", text => element.ClassName = text);
        Property(made, "textContent", () => element.TextContent, text => element.TextContent = text);
        // Scripts that come in as markup are not queued: only Place fills Added.
        Property(made, "innerHTML", () => element.InnerHtml, text => element.InnerHtml = text);
        Property(made, "dataset", () => Data(element), null);
        // Wrapped only when read, so making one object does not make those of all its ancestors.
        Property(made, "parentNode", () => Wrap(element.ParentElement), null);
        foreach (string name in (string[])["src", "href", "type", "charset"])
            Property(made, name, () => element.GetAttribute(name) ?? "", text => element.SetAttribute(name, text));
        Property(made, "text", () => element.TextContent, text => element.TextContent = text);
        Place(made, "appendChild", (child, _) => element.AppendChild(child));
        Place(made, "insertBefore", (child, next) => element.InsertBefore(child, next));
        Place(made, "removeChild", (child, _) => element.RemoveChild(child));
        // A missing attribute is null here, while the properties above read it as an empty text.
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

    /// <summary>
    /// Built anew at each read: what a script writes into it stays in that object and reaches
    /// neither the element nor Changes.
    /// </summary>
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
        Method(target, "querySelectorAll", selector => List(node.QuerySelectorAll(selector)));
    }

    /// <summary>
    /// A fixed array: elements added while a script loops over it do not lengthen it.
    /// </summary>
    JsArray List(IEnumerable<IElement> found) => new(engine, [.. found.Select(Wrap)]);

    /// <summary>A method that takes an element, and perhaps one that it shall stand before, and returns the first.</summary>
    void Place(JsObject target, string name, Action<IElement, IElement?> act)
    {
        target.Set(name, new ClrFunction(engine, name, (_, values) =>
        {
            // Thrown as a JavaScript TypeError, so the script can catch it; nothing has been
            // changed or counted by then.
            if (values.Length == 0 || !elements.TryGetValue(values[0], out var child))
                throw new JavaScriptException(engine.Intrinsics.TypeError, $"{name} needs an element");
            Changes++;
            // With no second value, or one that is no known element, next is null and insertBefore
            // puts the child last.
            act(child, values.Length > 1 ? elements.GetValueOrDefault(values[1]) : null);
            // Runs after the act, so a removed script has no parent and is not marked as run. A
            // new script appended twice is queued once: the second time ran.Add returns false.
            if (child is IHtmlScriptElement script && child.ParentElement != null && ran.Add(script))
                Added.Enqueue((script, known[child]));
            return values[0];
        }));
    }

    /// <summary>
    /// Passes on the first argument only, as text; a call without any gives an empty text.
    /// </summary>
    void Method(JsObject target, string name, Func<string, JsValue> call) =>
        target.Set(name, new ClrFunction(engine, name, (_, values) => call(values.Length > 0 ? values[0].ToString() : "")));

    /// <summary>
    /// Without a setter the property is read-only: an assignment is ignored, or throws in strict
    /// mode.
    /// </summary>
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
