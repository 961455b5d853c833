namespace Clubroom.Protocol.Api;

/// <summary>How one endpoint is called: method, path with its parameters, form fields, body, and the type of the answer.</summary>
public abstract class RequestParameterBase(RequestParameterBase.MethodType method, string pattern, Type responseType)
{
    private object[] pathValues = [], queryValues = [];

    public enum MethodType { Get, Post, Put, Delete }

    public MethodType RequestType => method;
    public Type ResponseType => responseType;

    /// <summary>The path with its placeholders, such as "trade/detail/{slot_num}", and the defaults of its query.</summary>
    public string Pattern => pattern;

    /// <summary>The path relative to the API's address, without a leading slash.</summary>
    public string RequestPath => Fill();

    /// <summary>Form fields; when present they take the body's place.</summary>
    public IReadOnlyDictionary<string, string>? RequestData { get; protected set; }

    public object? RequestBody { get; protected set; }

    protected void SetPath(object[] values) => pathValues = values;
    protected void SetQuery(object[] values) => queryValues = values;

    private string Fill()
    {
        var (path, query) = pattern.Split('?') is [var front, var back] ? (front, back) : (pattern, null);
        var next = 0;
        path = string.Join('/', path.Split('/').Select(part =>
            part.StartsWith('{') && next < pathValues.Length ? Escape(pathValues[next++]) : part));
        if (query is null)
            return path;
        var terms = query.Split('&').Select((term, i) =>
            i < queryValues.Length ? $"{term[..term.IndexOf('=')]}={Escape(queryValues[i])}" : term);
        return $"{path}?{string.Join('&', terms)}";
    }

    private static string Escape(object value) => Uri.EscapeDataString(value.ToString() ?? "");
}

/// <summary>A request seen by the type of its answer alone, so that a screen's handlers infer their contents.</summary>
public interface IRequest<out TAnswer>
{
    RequestParameterBase Parameters { get; }
}

/// <summary>A request seen by the types of its body and its answer.</summary>
public interface IRequest<out TBody, out TAnswer> : IRequest<TAnswer>;

/// <summary>A request without a body; every builder returns the request, so that calls can be chained.</summary>
public abstract class Request<TAnswer>(RequestParameterBase.MethodType method, string pattern)
    : RequestParameterBase(method, pattern, typeof(TAnswer)), IRequest<TAnswer>
{
    RequestParameterBase IRequest<TAnswer>.Parameters => this;

    /// <summary>Fills the path's placeholders in their order.</summary>
    public virtual Request<TAnswer> Path(params object[] values)
    {
        SetPath(values);
        return this;
    }

    /// <summary>Replaces the query's defaults in their order.</summary>
    public virtual Request<TAnswer> Query(params object[] values)
    {
        SetQuery(values);
        return this;
    }

    public virtual Request<TAnswer> FormData(IReadOnlyDictionary<string, string> fields)
    {
        RequestData = fields;
        return this;
    }
}

/// <summary>A request that carries a body record, written as JSON.</summary>
public abstract class Request<TBody, TAnswer>(RequestParameterBase.MethodType method, string pattern)
    : Request<TAnswer>(method, pattern), IRequest<TBody, TAnswer> where TBody : class
{
    public Request<TBody, TAnswer> Body(TBody body)
    {
        RequestBody = body;
        return this;
    }

    public override Request<TBody, TAnswer> Path(params object[] values) => (Request<TBody, TAnswer>)base.Path(values);
    public override Request<TBody, TAnswer> Query(params object[] values) => (Request<TBody, TAnswer>)base.Query(values);
    public override Request<TBody, TAnswer> FormData(IReadOnlyDictionary<string, string> fields) =>
        (Request<TBody, TAnswer>)base.FormData(fields);
}

public abstract class Get<TAnswer>(string pattern) : Request<TAnswer>(RequestParameterBase.MethodType.Get, pattern);

public abstract class Get<TBody, TAnswer>(string pattern)
    : Request<TBody, TAnswer>(RequestParameterBase.MethodType.Get, pattern) where TBody : class;

public abstract class Post<TAnswer>(string pattern) : Request<TAnswer>(RequestParameterBase.MethodType.Post, pattern);

public abstract class Post<TBody, TAnswer>(string pattern)
    : Request<TBody, TAnswer>(RequestParameterBase.MethodType.Post, pattern) where TBody : class;
