#pragma once
#include <string>

namespace core {

// A text log of its own, kept in memory, that starts anew when it has grown too long. The adverts write into it.
class Syslog {
public:
    static void LogInfo(const std::string& message) { Write('i', message); }
    static void LogWarning(const std::string& message) { Write('w', message); }
    static void LogError(const std::string& message) { Write('e', message); }
    static void LogState(const std::string& state);  // logs the change from the last state to this one

    static const std::string& GetLog() { return _text; }
    // How many lines are kept before the log starts anew; 0 or less changes nothing.
    static void SetAppendLinesLimit(int limit);

private:
    static void Write(char type, const std::string& message);

    static inline int _maxSizeOfAppendLines = 1000, _currentAppendLines = 0;
    static inline std::string _currentState, _text;
};

}  // namespace core
