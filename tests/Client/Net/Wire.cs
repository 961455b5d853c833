/*
 * Passes HTTP messages between a client and a server over real sockets and keeps a copy of them.
 * Accept takes connections until its listener stops, and Connect gives each a server connection of
 * its own, over which requests and answers go in turn. Read gathers bytes until a Message is
 * whole. Cut closes the listener and the open ends, and Mend listens again at the same address.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;

namespace Clubroom.Client.Tests.Net;

/// <summary>The network between client and server: it can be cut, and it can lose answers that the server gave.</summary>
internal sealed partial class Wire : IDisposable
{
    private readonly List<TcpClient> _ends = [];
    private readonly Uri _server;
    private TcpListener _listener = new(IPAddress.Loopback, 0);

    public Wire(string server)
    {
        _server = new(server);
        _listener.Start();
        // Read only after Start, because port 0 is replaced by a real one then.
        Address = $"http://{_listener.LocalEndpoint}/";
        _ = Accept(_listener);
    }

    public string Address { get; }

    /// <summary>How many of the next answers don't arrive.</summary>
    public int LostAnswers { get; set; }

    /// <summary>What went over the wire, whole: first a request, then its answer.</summary>
    public List<Message> Messages { get; } = [];

    public int Count(string request) => Messages.Count(m => m.Head.StartsWith(request, StringComparison.Ordinal));

    public void Cut()
    {
        _listener.Stop();
        lock (_ends)
        {
            _ends.ForEach(end => end.Dispose());
            _ends.Clear();
        }
    }

    public void Mend()
    {
        // Takes the port from Address, so that a client that knows the old address gets through
        // again.
        _listener = new(IPAddress.Loopback, new Uri(Address).Port);
        _listener.Start();
        _ = Accept(_listener);
    }

    public void Dispose() => Cut();

    private async Task Accept(TcpListener listener)
    {
        try
        {
            while (true)
                _ = Connect(await listener.AcceptTcpClientAsync());
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
        }
    }

    private async Task Connect(TcpClient client)
    {
        using var server = new TcpClient(_server.Host, _server.Port);
        lock (_ends)
            _ends.AddRange([client, server]);
        try
        {
            while (await Read(client.GetStream()) is { } request)
            {
                await server.GetStream().WriteAsync(request.Bytes);
                var answer = (await Read(server.GetStream()))!;
                // The server has done its work by now and Read has noted the answer, so Messages
                // holds it although the client only sees its connection close.
                if (LostAnswers > 0)
                {
                    LostAnswers--;
                    break;
                }
                await client.GetStream().WriteAsync(answer.Bytes);
            }
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException)
        {
        }
        client.Dispose();
    }

    private async Task<Message?> Read(NetworkStream stream)
    {
        var bytes = new List<byte>();
        var buffer = new byte[64 * 1024];
        // TCP may deliver a message in pieces, so one read needn't be enough. A count of 0 means
        // that the other side has closed, and the caller gets null.
        while (await stream.ReadAsync(buffer) is > 0 and var count)
        {
            bytes.AddRange(buffer[..count]);
            var message = new Message([.. bytes]);
            if (!message.IsWhole)
                continue;
            lock (Messages)
                Messages.Add(message);
            return message;
        }
        return null;
    }

    internal sealed partial record Message(byte[] Bytes)
    {
        /// <summary>
        /// Without a blank line IndexOf gives -1 and the length comes to 3, which is why IsWhole
        /// asks for more than 4 before it looks at Head.
        /// </summary>
        private int HeadLength => Bytes.AsSpan().IndexOf("\r\n\r\n"u8) + 4;

        public string Head => Encoding.ASCII.GetString(Bytes, 0, HeadLength);

        public byte[] Body => Bytes[HeadLength..];

        /// <summary>
        /// A message without Content-Length is whole as soon as its head is there.
        /// </summary>
        public bool IsWhole =>
            HeadLength > 4 && Body.Length >= (Length().Match(Head) is { Success: true } match ? int.Parse(match.Groups[1].Value) : 0);

        [GeneratedRegex("Content-Length: ([0-9]+)", RegexOptions.IgnoreCase)]
        private static partial Regex Length();
    }
}
