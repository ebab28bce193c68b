using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace GlassTide.Tests;

/// <summary>The texts that the code of a program uses. A constant is among them only where some code uses it.</summary>
public static class CodeTexts
{
    public static HashSet<string> Of(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var reader = file.GetMetadataReader();
        var texts = new HashSet<string>();
        UserStringHandle text = default;
        while (!(text = reader.GetNextHandle(text)).IsNil)
            texts.Add(reader.GetUserString(text));
        return texts;
    }
}
