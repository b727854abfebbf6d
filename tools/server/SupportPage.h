#pragma once
#include <functional>
#include <memory>
#include <string>

namespace devserver {

// Where players get help, as far as developers need it: a page that lists what the game has told there. It speaks plain
// http, since browsers refuse the server's own certificate.
class SupportPage {
public:
    explicit SupportPage(std::function<void(const std::string&)> log);
    ~SupportPage();
    const std::string& Address() const;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace devserver
