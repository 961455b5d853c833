using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;

namespace Clubroom.Engine.Window;

/// <summary>
/// Shows notes on desktops that have a service for them: those that share a D-Bus, as on Linux. Saying one thing to
/// that bus takes fewer lines than a library for it would.
/// </summary>
public static class DesktopNotes
{
    private const string Bus = "org.freedesktop.DBus", Notes = "org.freedesktop.Notifications";
    private const int Patience = 5000;

    /// <summary>Where the player's session has its bus; none on systems without.</summary>
    private static string Address => Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")
        ?? (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } folder ? $"unix:path={folder}/bus" : "");

    /// <summary>Shows a note without keeping the game waiting.</summary>
    public static void Show(string application, string title, string body) => _ = Task.Run(() => Send(Address, application, title, body));

    /// <returns>Whether somebody shows the note.</returns>
    public static bool Send(string address, string application, string title, string body)
    {
        if (FindSocket(address) is not { } place)
            return false;
        try
        {
            using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified) { ReceiveTimeout = Patience, SendTimeout = Patience };
            socket.Connect(place);
            using var bus = new NetworkStream(socket);
            // The socket itself says who is speaking.
            bus.Write("\0AUTH EXTERNAL\r\nDATA\r\nBEGIN\r\n"u8);
            while (ReadLine(bus) is var answer && !answer.StartsWith("OK", StringComparison.Ordinal))
            {
                if (answer != "DATA")
                    return false;
            }
            bus.Write(Call(1, Bus, "/org/freedesktop/DBus", "Hello", "", _ => { }));
            bus.Write(Call(2, Notes, "/org/freedesktop/Notifications", "Notify", "susssasa{sv}i", arguments =>
            {
                const int noNoteBefore = 0, usualTime = -1;
                arguments.Add(application);
                arguments.Add(noNoteBefore);
                arguments.Add("");
                arguments.Add(title);
                arguments.Add(body);
                arguments.AddArray(4, _ => { });
                arguments.AddArray(8, _ => { });
                arguments.Add(usualTime);
            }));
            return IsAccepted(bus) && IsAccepted(bus);
        }
        catch (Exception error) when (error is SocketException or IOException)
        {
            return false;
        }
    }

    /// <summary>Finds the first socket in an address such as "unix:path=/run/user/1000/bus;tcp:host=…".</summary>
    private static UnixDomainSocketEndPoint? FindSocket(string address)
    {
        foreach (var way in address.Split(';').Where(way => way.StartsWith("unix:", StringComparison.Ordinal)))
        {
            foreach (var part in way["unix:".Length..].Split(','))
            {
                if (part.Split('=', 2) is [("path" or "abstract") and var kind, var name])
                    return new((kind == "abstract" ? "\0" : "") + Uri.UnescapeDataString(name));
            }
        }
        return null;
    }

    private static string ReadLine(Stream bus)
    {
        var line = new StringBuilder();
        for (int letter; (letter = bus.ReadByte()) is not '\n';)
        {
            if (letter < 0)
                throw new EndOfStreamException();
            line.Append((char)letter);
        }
        return line.ToString().TrimEnd('\r');
    }

    private static byte[] Call(int number, string service, string path, string method, string signature, Action<Words> addArguments)
    {
        const byte littleEndian = (byte)'l', call = 1, version = 1;
        var (arguments, message) = (new Words(), new Words());
        addArguments(arguments);
        message.Add([littleEndian, call, 0, version]);
        message.Add(arguments.Length);
        message.Add(number);
        message.AddArray(8, fields =>
        {
            fields.AddField(1, "o", path);
            fields.AddField(2, "s", service);
            fields.AddField(3, "s", method);
            fields.AddField(6, "s", service);
            if (signature != "")
                fields.AddField(8, "g", signature);
        });
        message.Align(8);
        return [.. message.Bytes, .. arguments.Bytes];
    }

    /// <summary>Reads on to the next answer; what else the bus tells is passed over.</summary>
    private static bool IsAccepted(Stream bus)
    {
        const byte answer = 2, refusal = 3;
        var head = new byte[16];
        while (true)
        {
            bus.ReadExactly(head);
            var (body, fields) = (BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(4)), BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(12)));
            bus.ReadExactly(new byte[(fields + 7) / 8 * 8 + body]);
            if (head[1] is answer or refusal)
                return head[1] == answer;
        }
    }

    /// <summary>Writes values as the bus reads them, each at a multiple of its size.</summary>
    private sealed class Words
    {
        private readonly List<byte> _bytes = [];

        public IReadOnlyList<byte> Bytes => _bytes;

        public int Length => _bytes.Count;

        public void Align(int size) => _bytes.AddRange(new byte[(size - Length % size) % size]);

        public void Add(byte[] bytes) => _bytes.AddRange(bytes);

        public void Add(int number)
        {
            Align(4);
            _bytes.AddRange(new byte[4]);
            Set(Length - 4, number);
        }

        public void Add(string text)
        {
            var letters = Encoding.UTF8.GetBytes(text);
            Add(letters.Length);
            Add([.. letters, 0]);
        }

        public void AddArray(int itemSize, Action<Words> addItems)
        {
            Add(0);
            var lengthAt = Length - 4;
            Align(itemSize);
            var start = Length;
            addItems(this);
            Set(lengthAt, Length - start);
        }

        public void AddField(byte kind, string signature, string value)
        {
            Align(8);
            Add([kind]);
            AddSignature(signature);
            if (signature == "g")
                AddSignature(value);
            else
                Add(value);
        }

        private void AddSignature(string signature) => Add([(byte)signature.Length, .. Encoding.ASCII.GetBytes(signature), 0]);

        private void Set(int at, int number)
        {
            for (var i = 0; i < 4; i++)
                _bytes[at + i] = (byte)(number >> (8 * i));
        }
    }
}
