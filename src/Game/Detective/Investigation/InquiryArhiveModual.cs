namespace Duskwharf;

/// <summary>What the save knows of investigations: one record each, in the order in which they were first opened.</summary>
public static class InquiryArhiveModual
{
    public static InquiryGameData InquiryArchiveData => PlayerSys.Instance.Archive!.InquiryGameData ??= new();

    public static void SaveArchive(InquiryGameStruct record)
    {
        if (!InquiryArchiveData.InquiryList.Exists(known => ReferenceEquals(known, record)))
            InquiryArchiveData.InquiryList.Add(record);
    }

    public static InquiryGameStruct? GetArchiveByID(int id) => InquiryArchiveData.InquiryList.Find(record => record.Id == id);

    /// <summary>Whoever has never opened one before is shown how it is done.</summary>
    public static bool IsFirstEver(InquiryGameStruct? record) => record is not null && InquiryArchiveData.InquiryList is [var first, ..] && first.Id == record.Id;
}
