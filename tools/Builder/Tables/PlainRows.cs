using System.Globalization;
using System.Reflection;
using System.Xml.Linq;
using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>
/// Tables that are written column by column. An element called like the row type holds the rows; its own attributes are the values
/// that rows leave out. "{id}" in a value is the row's id, "{n}" its place among the rows of the type.
/// </summary>
static class PlainRows
{
    public static void Fill(Book book, string top, string file)
    {
        var counts = new Dictionary<Type, int>();
        foreach (var group in SourceFile.Read(top, file).Elements())
        {
            var type = typeof(MstItem).Assembly.GetType("GlassTide." + group.Name.LocalName)
                ?? throw Fault(file, group, $"there is no table row {group.Name.LocalName}");
            var key = Key(type);
            var taken = book.All<object>().Where(row => row.GetType() == type).Select(key.GetValue).ToHashSet();
            foreach (var element in group.Elements())
            {
                object row = Read(file, type, group, element, counts[type] = counts.GetValueOrDefault(type) + 1);
                if (taken.Contains(key.GetValue(row)))
                    throw Fault(file, element, $"there is a {type.Name} \"{key.GetValue(row)}\" already: give this row an id of its own");
                if (row is MstItem item && !Items.Names.Contains(item.assetname))
                    throw Fault(file, element, $"the picture \"{item.assetname}\" is missing: draw it in tools/Builder/Art/Kit/Items.cs");
                book.Add(row);
            }
        }
    }

    static object Read(string file, Type type, XElement group, XElement element, int number)
    {
        var key = Key(type);
        string id = (element.Attribute("id") ?? element.Attribute(key.Name))?.Value ?? throw Fault(file, element, "the id is missing");
        object row = Activator.CreateInstance(type)!;
        key.SetValue(row, id);
        foreach (var attribute in group.Attributes().Concat(element.Attributes()).Where(attribute => attribute.Name != "id"))
        {
            string value = attribute.Value.Replace("{id}", id).Replace("{n}", number.ToString(CultureInfo.InvariantCulture));
            Set(file, element, row, attribute.Name.LocalName, value);
        }
        foreach (var list in element.Elements().GroupBy(child => child.Name.LocalName))
            SetList(file, element, row, list);
        return row;
    }

    /// <summary>The column with the row's own id is the first that holds an id.</summary>
    static FieldInfo Key(Type type) => type.GetFields().Where(field => field.FieldType == typeof(string))
        .First(field => field.Name.EndsWith("_id", StringComparison.Ordinal) || field.Name == "reward_type");

    static void SetList(string file, XElement element, object row, IGrouping<string, XElement> list)
    {
        var field = Column(file, element, row, list.Key);
        var type = field.FieldType.GetElementType() ?? throw Fault(file, element, $"{list.Key} holds one value, no list");
        var items = Array.CreateInstance(type, list.Count());
        foreach (var (i, child) in list.Index())
        {
            object item = Activator.CreateInstance(type)!;
            foreach (var attribute in child.Attributes())
                Set(file, child, item, attribute.Name.LocalName, attribute.Value);
            items.SetValue(item, i);
        }
        field.SetValue(row, items);
    }

    static void Set(string file, XElement element, object row, string name, string value)
    {
        var field = Column(file, element, row, name);
        try
        {
            bool isList = field.FieldType == typeof(string[]);
            field.SetValue(row, isList ? value.Split(' ') : Convert.ChangeType(value, field.FieldType, CultureInfo.InvariantCulture));
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            throw Fault(file, element, $"{name} needs a {field.FieldType.Name}, not \"{value}\"");
        }
    }

    static FieldInfo Column(string file, XElement element, object row, string name)
    {
        var type = row.GetType();
        return type.GetField(name) ?? throw Fault(file, element,
            $"{type.Name} has no column \"{name}\", only {string.Join(", ", type.GetFields().Select(field => field.Name))}");
    }

    static ContentException Fault(string file, XElement element, string what) =>
        new(what, file, SourceFile.Line(element));
}
