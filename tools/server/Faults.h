#pragma once
#include <optional>
#include <string>
#include <vector>

namespace devserver {

// An answer of the server as it goes out.
struct Reply {
    int status = 200;
    std::string body;
    size_t sent = std::string::npos;  // bytes of the body that go out before the connection ends
    int delay = 0;                    // seconds before the answer goes out
    std::string location = {};        // another address to ask; empty: this is the answer
};

// What goes wrong, with the answers to one method or for one file.
struct Fault {
    struct Kind;

    std::string subject;  // a method, or how a file's name begins; "*": any
    const Kind* kind;
    int number;
    bool isLasting;

    bool IsDone() const;  // whether the request is served before the answer is spoilt
    void Spoil(Reply& reply, const std::string& host) const;  // spoils an answer; `host` is this server's own
};

// "sync.setData=lost", "ping=error:6", "ui/main_ui=bytes,always"; throws std::runtime_error for what there isn't.
Fault ReadFault(std::string_view text);
std::string FaultsHelp();

// The faults that are still to come.
class Faults {
public:
    void Add(const Fault& fault) { _faults.push_back(fault); }
    void Clear() { _faults.clear(); }
    std::optional<Fault> Take(std::string_view subject);

private:
    std::vector<Fault> _faults;
};

}  // namespace devserver
