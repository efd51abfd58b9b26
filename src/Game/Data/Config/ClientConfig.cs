using System.ComponentModel;
using ProtoBuf;

namespace Duskwharf.GameDef;

/// <summary>Texts as protobuf messages, for exchange with other tools. The game itself reads the table file.</summary>
[ProtoContract]
public sealed class ClientConfig : Extensible
{
    [ProtoMember(1)] public LocalizationFile? LocalizationInfo { get; set; }
}

[ProtoContract]
public sealed class LocalizationFile : Extensible
{
    [ProtoMember(1)] public List<LocalizationDefine> LocalizationInfo { get; } = [];
}

/// <summary>Not the row of the text table: that is <see cref="LocalizationDefineDefine"/>.</summary>
[ProtoContract]
public sealed class LocalizationDefine : Extensible
{
    [ProtoMember(1)] public int ID { get; set; }
    [ProtoMember(2), DefaultValue("")] public string ChineseSimplified { get; set; } = "";
    [ProtoMember(3), DefaultValue("")] public string ChineseTraditional { get; set; } = "";
    [ProtoMember(4), DefaultValue("")] public string English { get; set; } = "";
}
