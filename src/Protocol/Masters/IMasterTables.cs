namespace Clubroom.Protocol.Masters;

/// <summary>Where master tables come from: the files that a client has downloaded, or the rows that a server delivers.</summary>
public interface IMasterTables
{
    /// <summary>The whole table in its order, without absent rows; empty when there is no such table.</summary>
    T[] GetTable<T>() where T : class;
}
