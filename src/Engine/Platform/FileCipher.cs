/*
 * Seals bytes with AES-GCM into one box of nonce, tag and ciphertext, in that order, and opens it
 * again. Both ways get their key from Key, which reads the key file at each call.
 */
using System.Security.Cryptography;

namespace Engine2D;

/// <summary>Encrypts with a random key that lies in a file of its own, readable by the user only.</summary>
internal sealed class FileCipher(string keyFileName)
{
    private const int KeySize = 32;
    private const int NonceSize = 12;
    private const int TagSize = 16;
    private const int HeadSize = NonceSize + TagSize;

    public byte[] Seal(byte[] plain)
    {
        var box = new byte[HeadSize + plain.Length];
        // AES-GCM must not use a nonce twice under one key, so each box gets a new random one.
        RandomNumberGenerator.Fill(box.AsSpan(0, NonceSize));
        using var cipher = new AesGcm(Key(), TagSize);
        cipher.Encrypt(box.AsSpan(0, NonceSize), plain, box.AsSpan(HeadSize), box.AsSpan(NonceSize, TagSize));
        return box;
    }

    /// <exception cref="InvalidDataException">The bytes were damaged, or sealed with another key.</exception>
    public byte[] Open(byte[] box)
    {
        // Exactly 28 bytes pass and can open to an empty array; fewer would make the length below
        // negative.
        if (box.Length < HeadSize)
            throw new InvalidDataException("the file is cut off");
        var plain = new byte[box.Length - HeadSize];
        using var cipher = new AesGcm(Key(), TagSize);
        try
        {
            cipher.Decrypt(box.AsSpan(0, NonceSize), box.AsSpan(HeadSize), box.AsSpan(NonceSize, TagSize), plain);
        }
        catch (CryptographicException)
        {
            throw new InvalidDataException("the file is damaged, or its key has been lost");
        }
        return plain;
    }

    private byte[] Key()
    {
        var path = Path.Combine(Files.Persistent, keyFileName);
        // A missing file, or one of another length, leads to a new key, which cannot open earlier
        // boxes.
        if (File.Exists(path) && File.ReadAllBytes(path) is { Length: KeySize } known)
            return known;
        var key = RandomNumberGenerator.GetBytes(KeySize);
        SafeFile.Write(path, key);
        return key;
    }
}
