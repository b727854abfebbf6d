#pragma once
#include <string>

namespace core {

class ICrypter {
public:
    virtual ~ICrypter() = default;
    virtual std::string Encrypt(const std::string& input) const = 0;
    // Gives back what Encrypt was given; throws for any other input.
    virtual std::string Decrypt(const std::string& input) const = 0;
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
    explicit Aes(AesConfig config);  // throws if the salt is too short or there are no iterations
    std::string Encrypt(const std::string& input) const override;
    std::string Decrypt(const std::string& input) const override;

private:
    std::string _key, _iv;
};

}  // namespace core
