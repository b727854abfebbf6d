#pragma once
#include <functional>
#include <future>
#include <string>
#include <vector>

#include "engine/device/Folder.h"
#include "engine/device/Later.h"

namespace engine {

struct FileAnswer {
    bool ok = false;
    std::string content;
    std::string error;
};

// The files that came with the game. They are only read, and never inside the call, because they may lie in a package.
class ShippedFiles {
public:
    explicit ShippedFiles(std::filesystem::path root) : _folder(std::move(root)) {}
    static ShippedFiles* Instance() { return InstanceOf<ShippedFiles>::Current(); }

    void Read(std::string name, std::function<void(FileAnswer)> onDone);

private:
    struct Reading {
        std::future<FileAnswer> answer;
        std::function<void(FileAnswer)> onDone;
    };
    void Poll();

    InstanceOf<ShippedFiles> _instance{this};
    Folder _folder;
    std::vector<Reading> _readings;
    Subscription _polling = OnPollDevices().Add([this] { Poll(); });
};

}  // namespace engine
