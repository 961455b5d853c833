using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Clubroom.Engine.Window;

/// <summary>
/// Keeps the X library of Linux from ending the program at errors that nobody handles. A graphics driver that can't be
/// loaded brings one as soon as a window asks for it; then the processor can draw.
/// </summary>
internal static unsafe class XErrors
{
    public static void Survive()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libX11.so.6", out var library) && NativeLibrary.TryGetExport(library, "XSetErrorHandler", out var set))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<IntPtr, IntPtr, int>, IntPtr>)set)(&PassOver);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int PassOver(IntPtr display, IntPtr error) => 0;
}
