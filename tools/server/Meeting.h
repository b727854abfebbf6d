#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace devserver {

// There is one server a folder. Whoever comes first starts it; the others join it, and it stays until the last of them
// has gone. All of it ends with the program, however that ends.
class Meeting {
public:
    explicit Meeting(const std::filesystem::path& folder);  // waits while a server there is just starting or ending
    ~Meeting();
    Meeting(const Meeting&) = delete;

    bool IsFirst() const { return _isFirst; }
    // The first one tells the others how a game gets to the server: as its arguments.
    void Invite(const std::vector<std::string>& arguments);
    const std::vector<std::string>& Invitation() const { return _invitation; }
    bool HasOthers() const;
    void WaitForOthers() const;

private:
    bool TryBegin();
    bool TryJoin();

    int _server, _players;  // files with locks on them: the server's own, and one that all who have joined share
    bool _isFirst = false;
    std::vector<std::string> _invitation;
};

}  // namespace devserver
