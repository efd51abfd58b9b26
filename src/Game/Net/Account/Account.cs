using Duskwharf.Brask.NetWork;

namespace Duskwharf;

/// <summary>Who is signed in, from one start to the next. None of it is ever logged or stored in the clear.</summary>
public static class Account
{
    private const string UserIdKey = "userId", UserTokenKey = "userToken", OpenIdKey = "openId", TokenKey = "token";

    public static int UserId => Secrets.GetInt(UserIdKey);

    /// <summary>Empty while nobody is signed in.</summary>
    public static string Token => Secrets.GetText(UserTokenKey);

    public static string OpenId => Secrets.GetText(OpenIdKey);

    public static void Keep(UserAuthRes proof)
    {
        Secrets.SetInt(UserIdKey, proof.userId);
        Secrets.SetText(UserTokenKey, proof.userToken ?? "");
        Secrets.SetText(OpenIdKey, proof.openId ?? "");
        Secrets.SetText(TokenKey, proof.token ?? "");
    }

    public static void Forget()
    {
        foreach (var key in (string[])[UserIdKey, UserTokenKey, OpenIdKey, TokenKey])
            Secrets.Delete(key);
    }
}
