#pragma once
#include <condition_variable>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <thread>

#include "base/InstanceOf.h"
#include "engine/device/Folder.h"

namespace engine {

// Texts that are kept by key from one start to the next. Each is a file of its own, so that saving a large one costs
// nothing for the others. Saving doesn't wait for the disk: the new text lies beside the file until a thread has
// brought it there for good. After the end of the program, however hard, the last text is found; after a power cut a
// whole one, though it may be older. Read and Set throw as the folder does. For Get what can't be read isn't there, and
// what Delete can't remove stays.
class Settings {
public:
    explicit Settings(Folder folder);
    ~Settings();  // waits for the disk
    static Settings* Instance() { return InstanceOf<Settings>::Current(); }

    bool Has(std::string_view key) const;
    std::optional<std::string> Read(std::string_view key) const;  // nothing if there is none
    std::string Get(std::string_view key, std::string_view otherwise = {}) const;
    void Set(std::string_view key, std::string_view value);
    void Delete(std::string_view key);
    bool IsOnDisk(std::string_view key) const;  // whether the text that was last set is on the disk for good

private:
    struct Latest {
        std::string text;
        std::string place;      // the file in which the text lies meanwhile
        bool isWaiting = true;  // whether the thread still has to bring the text to its file; not after a failure
    };
    void TakeLeftBehind();
    void KeepForGood();  // what the thread runs: brings texts to their files

    InstanceOf<Settings> _instance{this};
    Folder _folder;
    mutable std::mutex _mutex;  // guards all members below, and the files that lie beside others
    std::condition_variable _changed;
    std::map<std::string, Latest> _latest;  // the latest texts, by the files that don't have them yet
    std::set<std::string> _refused;         // files whose last text found no room at all
    std::string _written;                   // the file that the thread is writing
    int _number = 0;                        // the number in the name of the last `place`
    bool _ending = false;
    std::thread _thread;  // last, so that it begins when all other members are there
};

}  // namespace engine
