#include "base/Secrets.h"

#include <algorithm>
#include <vector>

#include "base/Text.h"

namespace logs {

static std::vector<std::string>& Hidden() {
    static auto& secrets = *new std::vector<std::string>;
    return secrets;
}

// A short text isn't hidden: it could be any word, and the log would be full of holes.
void Hide(const std::string& secret) {
    constexpr size_t Shortest = 6;
    if (secret.size() >= Shortest && std::ranges::count(Hidden(), secret) == 0) Hidden().push_back(secret);
}

std::string WithoutSecrets(std::string text) {
    for (const std::string& secret : Hidden()) text = text::Replace(std::move(text), secret, "***");
    return text;
}

}  // namespace logs
