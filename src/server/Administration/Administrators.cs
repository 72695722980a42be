using System.Security.Cryptography;
using Kestro.Server.State;
using Kestro.Server.Storage;

namespace Kestro.Server.Administration;

/// <summary>Who may read and change the configuration from outside, and by which tokens they are known. No player is one of them, and none of them a player.</summary>
static class Administrators
{
    const int Rounds = 600_000, HashLength = 32, SaltLength = 16;

    /// <summary>Who says a wrong name waits as long as who says a wrong password.</summary>
    static readonly Secret Nobody = new([], new byte[SaltLength]);

    public sealed record Secret(byte[] Hash, byte[] Salt)
    {
        const int ShortestPassword = 12, FewestSigns = 6;

        /// <summary>Of a new password, which has to be a decent one. Older ones still fit.</summary>
        public static Secret Of(string password)
        {
            if (password.Length < ShortestPassword || password.Distinct().Count() < FewestSigns)
                throw new ArgumentException($"An administrator's password needs at least {ShortestPassword} characters, {FewestSigns} of them different.");
            byte[] salt = RandomNumberGenerator.GetBytes(SaltLength);
            return new(HashOf(password, salt), salt);
        }

        public bool Fits(string password) => CryptographicOperations.FixedTimeEquals(HashOf(password, Salt), Hash);

        static byte[] HashOf(string password, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, HashLength);
    }

    public static Secret Find(Database database, string name) =>
        database.Query($"select hash, salt from administrator where name = {name}", row => new Secret(row.GetFieldValue<byte[]>(0), row.GetFieldValue<byte[]>(1))) is [var secret]
            ? secret : Nobody;

    /// <summary>His tokens end with the old password. Without a new one he is no administrator any more; false if he wasn't one.</summary>
    public static bool Set(Database database, string name, Secret? secret)
    {
        bool wasOne = database.Run($"delete from administrator where name = {name}") > 0;
        if (secret != null) database.Run($"insert into administrator values ({name}, {secret.Hash}, {secret.Salt})");
        return wasOne || secret != null;
    }

    /// <summary>Only the token's hash is kept.</summary>
    public static string NewToken(Database database, string name, DateTime now, TimeSpan lasts)
    {
        string token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(HashLength));
        database.Run($"delete from administrator_token where ends_at < {now.Ticks}");
        database.Run($"insert into administrator_token values ({Accounts.HashOf(token)}, {name}, {(now + lasts).Ticks})");
        return token;
    }

    public static bool Knows(Database database, string token, DateTime now) =>
        database.Value<long>($"select count(*) from administrator_token where hash = {Accounts.HashOf(token)} and ends_at >= {now.Ticks}") > 0;
}
