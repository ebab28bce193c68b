/*
 * Checks how ConsoleLog copes with a console that blocks or throws, by putting a Terminal in the
 * place of Console.Out. Each test writes lines, calls Finish so that the waiting ones are dealt
 * with, and then compares what arrived. Console.Out belongs to the whole process, so Dispose has
 * to put the usual writer back.
 */
using System.Globalization;
using System.Text;
using GlassTide.Desktop;

namespace GlassTide.Tests;

public sealed class ConsoleLogTests : IDisposable
{
    readonly TextWriter usual = Console.Out;
    readonly Terminal terminal = new();

    public ConsoleLogTests() => Console.SetOut(terminal);

    [Fact]
    public void Where_nobody_reads_the_console_lines_are_lost_and_the_game_goes_on()
    {
        terminal.IsRead.Reset();
        // If WriteLine wrote on the calling thread, the very first line would wait for IsRead for
        // good.
        for (int i = 0; i < 5000; i++)
            ConsoleLog.WriteLine(i.ToString(CultureInfo.InvariantCulture));
        terminal.IsRead.Set();
        ConsoleLog.Finish();
        // Of 5000 lines at least 1000 must be dropped. The next check wants 0, 1, 2 and so on
        // without a gap, so those kept are the earliest.
        Assert.InRange(terminal.Lines.Count, 100, 4000);
        Assert.Equal(Enumerable.Range(0, terminal.Lines.Count).Select(i => i.ToString(CultureInfo.InvariantCulture)), terminal.Lines);
    }

    [Fact]
    public void A_console_that_cannot_be_written_to_disturbs_nobody_and_is_tried_again()
    {
        terminal.IsFull = true;
        ConsoleLog.WriteLine("lost");
        ConsoleLog.Finish();
        terminal.IsFull = false;
        ConsoleLog.WriteLine("there is room again");
        ConsoleLog.Finish();
        Assert.Equal(["there is room again"], terminal.Lines);
    }

    public void Dispose() => Console.SetOut(usual);

    sealed class Terminal : TextWriter
    {
        public ManualResetEventSlim IsRead { get; } = new(true);

        public volatile bool IsFull;

        public List<string?> Lines { get; } = [];

        public override Encoding Encoding => Encoding.UTF8;

        public override void WriteLine(string? value)
        {
            IsRead.Wait();
            if (IsFull)
                throw new IOException("No space left on device");
            Lines.Add(value);
        }
    }
}
