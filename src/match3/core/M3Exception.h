#pragma once
#include <stdexcept>
#include <string>

namespace match3 {

class BaseMech;
class LevelRound;

// A broken invariant of the model, or a level that breaks its rules. The first one of the process logs the level and
// the round's replay; making any further one fails with a plain error instead, since it is only its consequence.
class M3Exception : public std::runtime_error {
public:
    M3Exception(const std::string& sender, const std::string& message, int code = 0, const std::string& details = {});
    M3Exception(const BaseMech* sender, const std::string& message, int code = 0, const std::string& details = {});

    int code() const { return _code; }

    // What is in play, for the log.
    static std::string currentLevelInfo;
    static const LevelRound* currentLevelRound;

    static void ForgetFirst();  // for tests, which provoke more than one

private:
    int _code;
};

}  // namespace match3
