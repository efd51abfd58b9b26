namespace Duskwharf;

public sealed class InquirySystemManager : PlainSingleton<InquirySystemManager>
{
    public void OpenInquiryByID(int inquiryId) => Unbuilt.Skip("investigation", inquiryId);
}
