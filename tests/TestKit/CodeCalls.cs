using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace GlassTide.Tests;

/// <summary>
/// Which members the code of a program uses, and in which source files they are written. Constants and values of enumerations are not
/// among them: the compiler puts the bare value in their place.
/// </summary>
public sealed class CodeCalls
{
    const BindingFlags Own =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    /// <summary>How the symbols mark the source files of a type without code of its own, such as an interface.</summary>
    static readonly Guid TypeDocuments = new("932E74BC-DBA9-4478-8D46-0F32A7BAB3D3");

    static readonly Dictionary<short, OpCode> Operations =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(operation => operation.Value);

    readonly Assembly assembly;
    readonly MetadataReader symbols;
    readonly Dictionary<MethodBase, string> methodFiles = [];
    readonly Dictionary<Type, HashSet<string>> typeFiles = [];

    /// <param name="Caller">The type as it is written: not one within it, and none that the compiler has made of a lambda.</param>
    /// <param name="Called">The same for the member.</param>
    /// <param name="Member">A method or a field of the program, or a type itself.</param>
    /// <param name="Files">Where it is written. For a field, and for what the compiler adds, all files of its type.</param>
    public sealed record Call(string File, int Line, Type Caller, Type Called, MemberInfo Member, IReadOnlyCollection<string> Files);

    CodeCalls(Assembly assembly, MetadataReader symbols)
    {
        this.assembly = assembly;
        this.symbols = symbols;
        foreach (var type in assembly.GetTypes())
        {
            foreach (var method in type.GetMembers(Own).OfType<MethodBase>())
                Place(method);
            foreach (var handle in symbols.GetCustomDebugInformation(MetadataTokens.EntityHandle(type.MetadataToken)))
                if (symbols.GetCustomDebugInformation(handle) is var info && symbols.GetGuid(info.Kind) == TypeDocuments)
                    for (var documents = symbols.GetBlobReader(info.Value); documents.RemainingBytes > 0;)
                        Place(type, FileOf(MetadataTokens.DocumentHandle(documents.ReadCompressedInteger())));
        }
    }

    /// <param name="assembly">Built with its symbols inside.</param>
    public static List<Call> Of(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var entry = file.ReadDebugDirectory().First(entry => entry.Type == DebugDirectoryEntryType.EmbeddedPortablePdb);
        using var symbols = file.ReadEmbeddedPortablePdbDebugDirectoryData(entry);
        var code = new CodeCalls(assembly, symbols.GetMetadataReader());
        return [.. code.methodFiles.Keys.SelectMany(code.CallsOf)];
    }

    static Type Outermost(MemberInfo member)
    {
        while (member.DeclaringType is { } outer)
            member = outer;
        return (Type)member;
    }

    MethodDebugInformation Symbols(MethodBase method) =>
        symbols.GetMethodDebugInformation((MethodDefinitionHandle)MetadataTokens.EntityHandle(method.MetadataToken));

    string FileOf(DocumentHandle document) => symbols.GetString(symbols.GetDocument(document).Name);

    void Place(MethodBase method)
    {
        var info = Symbols(method);
        if (info.SequencePointsBlob.IsNil)
            return;
        string file = FileOf(info.Document.IsNil ? info.GetSequencePoints().First().Document : info.Document);
        // What a generator adds belongs to its type.
        if (file.EndsWith(".g.cs", StringComparison.Ordinal))
            return;
        methodFiles[method] = file;
        Place(method.DeclaringType!, file);
        // The body of an iterator is a method of its own.
        if (info.GetStateMachineKickoffMethod() is { IsNil: false } start)
            methodFiles[assembly.ManifestModule.ResolveMethod(MetadataTokens.GetToken(start))!] = file;
    }

    void Place(Type type, string file)
    {
        for (var outer = type; outer != null; outer = outer.DeclaringType)
            (typeFiles.TryGetValue(outer, out var files) ? files : typeFiles[outer] = []).Add(file);
    }

    IEnumerable<Call> CallsOf(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var info = Symbols(method);
        var lines = info.SequencePointsBlob.IsNil ? [] : info.GetSequencePoints().Where(point => !point.IsHidden).ToList();
        for (int at = 0; at < code.Length;)
        {
            int start = at;
            var operation = Operations[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
            at += operation.Size;
            switch (operation.OperandType)
            {
                case OperandType.InlineNone:
                    break;
                case OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar:
                    at++;
                    break;
                case OperandType.InlineVar:
                    at += 2;
                    break;
                case OperandType.InlineI8 or OperandType.InlineR:
                    at += 8;
                    break;
                case OperandType.InlineSwitch:
                    at += 4 + 4 * BitConverter.ToInt32(code, at);
                    break;
                case OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok:
                    int line = lines.LastOrDefault(point => point.Offset <= start).StartLine;
                    foreach (var member in Members(BitConverter.ToInt32(code, at), method))
                        if (FilesOf(member) is { } files)
                            yield return new(methodFiles[method], line, Outermost(method), Outermost(member), member, files);
                    at += 4;
                    break;
                default:
                    at += 4;
                    break;
            }
        }
    }

    /// <summary>The member of a token, and its type arguments: whoever asks an object for a component uses that class.</summary>
    IEnumerable<MemberInfo> Members(int token, MethodBase user)
    {
        var module = assembly.ManifestModule;
        var ofUser = user.IsGenericMethod ? user.GetGenericArguments() : [];
        var member = module.ResolveMember(token, user.DeclaringType!.GetGenericArguments(), ofUser)!;
        var arguments = (member as MethodInfo)?.GetGenericArguments() ?? [];
        var ofType = (member as Type ?? member.DeclaringType)?.GetGenericArguments() ?? [];
        return arguments.Concat(ofType).Prepend(member)
            .Where(used => used.Module == module && used is not Type { IsTypeDefinition: false, IsConstructedGenericType: false })
            .Select(used => module.ResolveMember(used.MetadataToken)!);
    }

    IReadOnlyCollection<string>? FilesOf(MemberInfo member)
    {
        if (member is MethodBase method && methodFiles.TryGetValue(method, out string? file))
            return [file];
        // A type without code that lies within another is where that is.
        for (var type = member as Type ?? member.DeclaringType; type != null; type = type.DeclaringType)
            if (typeFiles.TryGetValue(type, out var files))
                return files;
        return null;
    }
}
