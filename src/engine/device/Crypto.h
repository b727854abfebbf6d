#pragma once
#include <string>
#include <string_view>

// Digests, the block cipher and the texts that carry bytes. Bytes travel as strings; bad input throws
// std::runtime_error.
namespace engine::crypto {

std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string Hex(std::string_view bytes);  // the bytes as hexadecimal digits, in lower case
std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);

// PBKDF2 with HMAC-SHA1.
std::string DeriveKey(std::string_view password, std::string_view salt, int iterations, size_t length);

// AES-256 in CBC mode with PKCS#7 padding: 32 bytes of key, 16 of initial vector.
std::string Encrypt(std::string_view plain, std::string_view key, std::string_view iv);
std::string Decrypt(std::string_view cipher, std::string_view key, std::string_view iv);

}  // namespace engine::crypto
