/*
 * Wraps OpenSSL for digests, AES-256 in CBC mode, Base64 and keys made from passwords, with
 * strings as containers of bytes. Failures that OpenSSL reports go through Check, which turns them
 * into exceptions. Encrypt and Decrypt share RunAes and differ only in its last argument.
 */
#include "engine/device/Crypto.h"

#include <fmt/core.h>
#include <openssl/err.h>
#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

namespace engine::crypto {

namespace {

const unsigned char* Octets(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Octets(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

void Check(bool done, const char* what) {
    if (done) return;
    // OpenSSL keeps a queue of errors for each thread. Emptying it keeps this failure from being
    // taken for that of a later call.
    ERR_clear_error();
    throw std::runtime_error(what);
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    std::string digest(static_cast<size_t>(EVP_MD_get_size(kind)), '\0');
    Check(EVP_Digest(bytes.data(), bytes.size(), Octets(digest), nullptr, kind, nullptr), "no such digest");
    return digest;
}

std::string RunAes(std::string_view input, std::string_view key, std::string_view iv, bool encrypt) {
    constexpr size_t KeySize = 32, BlockSize = 16;
    // OpenSSL gets bare pointers and reads 32 and 16 bytes whatever the strings hold, so the sizes
    // must be right before the call.
    if (key.size() != KeySize || iv.size() != BlockSize) throw std::runtime_error("wrong size of a cipher key");
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes when enciphering, so one block more than the input is enough.
    std::string output(input.size() + BlockSize, '\0');
    int size = 0, rest = 0;
    bool done = EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Octets(key), Octets(iv), encrypt) &&
                EVP_CipherUpdate(context.get(), Octets(output), &size, Octets(input), static_cast<int>(input.size())) &&
                EVP_CipherFinal_ex(context.get(), Octets(output) + size, &rest);
    Check(done, "can't decipher: damaged, or another key");
    // Cuts off what wasn't used: 20 bytes to encipher reserve 36, of which the update fills 16 and
    // the final step another 16, so 32 remain.
    output.resize(static_cast<size_t>(size + rest));
    return output;
}

}  // namespace

std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string Hex(std::string_view bytes) {
    std::string text;
    // Without the cast, a negative char would be printed with a minus sign.
    for (char byte : bytes) text += fmt::format("{:02x}", static_cast<unsigned char>(byte));
    return text;
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // one more for the zero that is written behind it
    // The call returns the length without the zero: 5 bytes give (5 + 2) / 3 * 4 = 8 characters.
    text.resize(static_cast<size_t>(EVP_EncodeBlock(Octets(text), Octets(bytes), static_cast<int>(bytes.size()))));
    return text;
}

std::string FromBase64(std::string_view text) {
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    // The decoder would take a "=" anywhere, and blanks at both ends.
    bool plain = text.substr(0, text.size() - padding).find_first_of("= \t\r\n") == text.npos;
    std::string bytes(text.size() / 4 * 3, '\0');
    // Text refused before decoding gets -1, the same result as a failure of the decoder, so one
    // test below covers both.
    int size = plain && text.size() % 4 == 0
                   ? EVP_DecodeBlock(Octets(bytes), Octets(text), static_cast<int>(text.size()))
                   : -1;
    Check(size >= 0, "not a Base64 text");
    // The decoder counts padding as bytes of zero: "TQ==" gives 3 bytes, and without the last 2
    // only "M" is left.
    bytes.resize(static_cast<size_t>(size) - padding);
    return bytes;
}

// The length counts bytes, so 32 gives a key of the size that Encrypt and Decrypt require. The
// same password, salt and iterations give the same key again.
std::string DeriveKey(std::string_view password, std::string_view salt, int iterations, size_t length) {
    std::string key(length, '\0');
    bool done =
        PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), Octets(salt),
                               static_cast<int>(salt.size()), iterations, static_cast<int>(length), Octets(key));
    Check(done, "can't derive a key");
    return key;
}

std::string Encrypt(std::string_view plain, std::string_view key, std::string_view iv) {
    return RunAes(plain, key, iv, true);
}
std::string Decrypt(std::string_view cipher, std::string_view key, std::string_view iv) {
    return RunAes(cipher, key, iv, false);
}

}  // namespace engine::crypto
