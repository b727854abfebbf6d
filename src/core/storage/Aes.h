#pragma once
#include <string>

namespace core {

class ICrypter {
public:
    virtual ~ICrypter() = default;
    virtual std::string Encrypt(const std::string& input) const = 0;
    virtual std::string Decrypt(const std::string& input) const = 0;  // throws when it isn't its own output
};

struct AesConfig {
    std::string password;
    std::string salt;  // at least 8 bytes
    int iterations = 1;
};

// Texts to Base64 texts, by AES-256 in CBC mode. The same text gives the same output: key and initial vector both come
// from the password and the salt.
class Aes final : public ICrypter {
public:
    explicit Aes(AesConfig config);  // throws for a short salt or no iterations
    std::string Encrypt(const std::string& input) const override;
    std::string Decrypt(const std::string& input) const override;

private:
    std::string _key, _iv;
};

}  // namespace core
