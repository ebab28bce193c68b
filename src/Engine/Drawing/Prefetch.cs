using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics.X86;

namespace GlassTide.Engine;

/// <summary>
/// Tells the processor what a loop will read a few turns later. Between two pictures its caches forget the widgets, and waiting for
/// each in turn takes longer than drawing it. Only a hint: it changes no result, and an address that has gone stale does no harm.
/// </summary>
static unsafe class Prefetch
{
    /// <summary>Bytes that a processor fetches at a time.</summary>
    const int Line = 64;

    /// <summary>Asks for the first four lines of an object: about all of a sprite or a scene object.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Fields(object thing)
    {
        if (!Sse.IsSupported)
            return;
        byte* address = (byte*)Unsafe.As<object, nint>(ref thing);
        Sse.Prefetch0(address);
        Sse.Prefetch0(address + Line);
        Sse.Prefetch0(address + Line * 2);
        Sse.Prefetch0(address + Line * 3);
    }
}
