#pragma once
#include <optional>
#include <string>
#include <vector>

namespace devserver {

// What goes out.
struct Reply {
    int status = 200;
    std::string body;
    size_t sent = std::string::npos;  // bytes of the body that go out before the connection ends
    int delay = 0;                    // in seconds
    std::string location = {};        // where else to look
};

// What goes wrong, with the answers to one method or for one file.
struct Fault {
    struct Kind;

    std::string subject;  // a method, or how a file's name begins; "*": any
    const Kind* kind;
    int number;
    bool isLasting;

    bool IsDone() const;                                      // the request is served before that
    void Spoil(Reply& reply, const std::string& host) const;  // host: of this server
};

// "sync.setData=lost", "ping=error:6", "ui/main_ui=bytes,always"; throws std::runtime_error for what there isn't.
Fault ReadFault(std::string_view text);
std::string FaultsHelp();

// Those that are still to come.
class Faults {
public:
    void Add(const Fault& fault) { _faults.push_back(fault); }
    void Clear() { _faults.clear(); }
    std::optional<Fault> Take(std::string_view subject);

private:
    std::vector<Fault> _faults;
};

}  // namespace devserver
