/*
 * Holds one console message as typed values under string keys and turns it into bytes and back.
 * Each setter stores a value with a type code, and the getters cast it back to the type asked for.
 * WriteStreamData sends a count, then code, key and value of each entry, and ReadStreamData takes
 * them in the same order. Both look the code up in forms, so sender and receiver need the same
 * table. SetInt("hp", 5) travels as 1, 1, "hp", 5: count, code, key, value.
 */
namespace Duskwharf.ExtensionX;

/// <summary>A message of the remote console: values by key, which know how to travel.</summary>
public sealed class SerializedData : IStreamData
{
    /// <summary>
    /// Must stay out of forms: that keeps the value from being written, while the code and the key
    /// still go out.
    /// </summary>
    private const int TempType = -1;

    // By type code. A code that is not here travels without a value.
    private static readonly Dictionary<int, Form> forms = new()
    {
        [1] = Form.Of(Util.WriteInt, Util.ReadInt),
        [2] = Form.Of(Util.WriteFloat, Util.ReadFloat),
        [3] = Form.Of(Util.WriteVector2, Util.ReadVector2),
        [4] = Form.Of(Util.WriteVector2Int, Util.ReadVector2Int),
        [5] = Form.Of(Util.WriteBool, Util.ReadBool),
        [6] = Form.Of<string?>(Util.WriteString, Util.ReadString),
        [7] = Form.Of(Util.WriteLong, Util.ReadLong),
        [8] = Form.Of(Util.WriteVector3, Util.ReadVector3),
        [9] = Form.Of(Util.WriteIntArray, Util.ReadIntArray),
        [10] = Form.Of(Util.WriteStringArray, Util.ReadStringArray),
        [11] = Form.Of(Util.WriteFloatArray, Util.ReadFloatArray),
        [12] = Form.Of(Util.WriteBoolArray, Util.ReadBoolArray),
        [13] = Form.Of(Util.WriteByteArray, Util.ReadByteArray),
    };

    /// <summary>In the order in which the keys were first set.</summary>
    public OrderedDictionary<string, Value> Datas { get; } = [];

    /// <summary>
    /// The code is not compared with the value here. SetValue("a", 5, 2) is accepted and fails only
    /// in WriteStreamData, where the boxed int cannot be cast to float. Setting a key again
    /// replaces code and value but keeps its place in the order.
    /// </summary>
    public void SetValue(string key, object? value, int type) => Datas[key] = new(type, value);

    public void SetInt(string key, int value) => SetValue(key, value, 1);

    public void SetFloat(string key, float value) => SetValue(key, value, 2);

    public void SetVector2(string key, Vector2 value) => SetValue(key, value, 3);

    public void SetVector2Int(string key, Vector2Int value) => SetValue(key, value, 4);

    public void SetBool(string key, bool value) => SetValue(key, value, 5);

    public void SetString(string key, string? value) => SetValue(key, value, 6);

    public void SetLong(string key, long value) => SetValue(key, value, 7);

    public void SetVector3(string key, Vector3 value) => SetValue(key, value, 8);

    /// <summary>
    /// The array itself is kept, not a copy, so a change made to it before writing is sent too.
    /// </summary>
    public void SetIntArray(string key, int[] value) => SetValue(key, value, 9);

    public void SetStringArray(string key, string[] value) => SetValue(key, value, 10);

    public void SetFloatArray(string key, float[] value) => SetValue(key, value, 11);

    public void SetBoolArray(string key, bool[] value) => SetValue(key, value, 12);

    public void SetByteArray(string key, byte[] value) => SetValue(key, value, 13);

    /// <summary>Keeps anything, for this side only.</summary>
    public void SaveTempObj(string key, object? value) => SetValue(key, value, TempType);

    /// <summary>Nothing is converted: a value of another kind fails.</summary>
    /// <exception cref="InvalidCastException">It is of another kind.</exception>
    public T GetObject<T>(string key, T absent) => Datas.TryGetValue(key, out var value) ? (T)value.data! : absent;

    /// <summary>
    /// The default is for a missing key only. What SetInt stored has to be read as int: GetLong on
    /// it throws, since a boxed int does not unbox to long.
    /// </summary>
    public int GetInt(string key, int absent) => GetObject(key, absent);

    public float GetFloat(string key, float absent) => GetObject(key, absent);

    public Vector2 GetVector2(string key, Vector2 absent) => GetObject(key, absent);

    public Vector2Int GetVector2Int(string key, Vector2Int absent) => GetObject(key, absent);

    public bool GetBool(string key, bool absent) => GetObject(key, absent);

    public string GetString(string key, string absent) => GetObject(key, absent);

    public long GetLong(string key, long absent) => GetObject(key, absent);

    public Vector3 GetVector3(string key, Vector3 absent) => GetObject(key, absent);

    public byte[]? GetByteArray(string key, byte[]? absent) => GetObject(key, absent);

    public int[]? GetIntArray(string key) => GetObject<int[]?>(key, null);

    public string[]? GetStringArray(string key) => GetObject<string[]?>(key, null);

    public float[]? GetFloatArray(string key) => GetObject<float[]?>(key, null);

    public bool[]? GetBoolArray(string key) => GetObject<bool[]?>(key, null);

    public T GetTempObj<T>(string key, T absent) => GetObject(key, absent);

    public bool HasData(string key) => Datas.ContainsKey(key);

    public void Remove(string key) => Datas.Remove(key);

    public void Clear() => Datas.Clear();

    public void ClearTempObj()
    {
        // The list is made first because removing from Datas while it is being enumerated would
        // throw.
        foreach (var (key, _) in Datas.Where(entry => entry.Value.type == TempType).ToList())
            Datas.Remove(key);
    }

    public void WriteStreamData(Stream stream)
    {
        // Has to use the same filter as the loop below, or the reader would expect more or fewer
        // entries than follow.
        Util.WriteInt(stream, Datas.Count(entry => entry.Key != ""));
        foreach (var (key, value) in Datas.Where(entry => entry.Key != ""))
        {
            Util.WriteInt(stream, value.type);
            Util.WriteString(stream, key);
            forms.GetValueOrDefault(value.type)?.Write(stream, value.data);
        }
    }

    /// <exception cref="EndOfStreamException">The data ends before what it announces.</exception>
    /// <exception cref="InvalidDataException">A key comes twice.</exception>
    public void ReadStreamData(Stream stream)
    {
        // Entries are added to those already in Datas, so a key set before counts as a duplicate;
        // Clear comes first if an object is used again. A count of zero or less reads nothing
        // more.
        for (var left = Util.ReadInt(stream); left > 0; left--)
        {
            var (type, key) = (Util.ReadInt(stream), Util.ReadString(stream));
            // The value is read before the key is tested. An unknown code reads no bytes and
            // stores null, matching what the writer leaves out. Entries read before a failure stay
            // in Datas.
            if (!Datas.TryAdd(key, new(type, forms.GetValueOrDefault(type)?.Read(stream))))
                throw new InvalidDataException("A key comes twice.");
        }
    }

    public override string ToString() => "\n" + string.Concat(Datas.Select(entry => $"key:{entry.Key}\tvalue:{entry.Value.data}\n"));

    public sealed record Value(int type, object? data);

    private sealed record Form(Action<Stream, object?> Write, Func<Stream, object?> Read)
    {
        /// <summary>
        /// Hides T behind object so that one table can hold all kinds. The cast to T is where a
        /// value stored under the wrong code fails.
        /// </summary>
        public static Form Of<T>(Action<Stream, T> write, Func<Stream, T> read) => new((stream, value) => write(stream, (T)value!), stream => read(stream));
    }
}
