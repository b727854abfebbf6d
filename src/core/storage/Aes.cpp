/*
 * Derives the key and the initial vector once, in the constructor. Encrypt then ciphers and
 * encodes to Base64, and Decrypt undoes both in reverse order.
 */
#include "core/storage/Aes.h"

#include <stdexcept>

#include "engine/device/Crypto.h"

namespace core {

namespace crypto = engine::crypto;

Aes::Aes(AesConfig config) {
    constexpr size_t KeySize = 32, IvSize = 16;
    if (config.salt.size() < 8) throw std::invalid_argument("the salt needs at least 8 bytes");
    if (config.iterations < 1) throw std::invalid_argument("at least one iteration is needed");
    // Changing this hash, the salt or the iterations makes texts that were encrypted earlier
    // unreadable.
    std::string password = crypto::Sha256(config.password);
    std::string stream = crypto::DeriveKey(password, config.salt, config.iterations, KeySize + IvSize);
    // Of the 48 derived bytes, 0 to 31 are the key and 32 to 47 the vector.
    _key = stream.substr(0, KeySize);
    _iv = stream.substr(KeySize);
}

std::string Aes::Encrypt(const std::string& input) const { return crypto::ToBase64(crypto::Encrypt(input, _key, _iv)); }
std::string Aes::Decrypt(const std::string& input) const {
    return crypto::Decrypt(crypto::FromBase64(input), _key, _iv);
}

}  // namespace core
