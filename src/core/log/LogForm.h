#pragma once
#include <cstdint>
#include <string>

#include "base/Json.h"

namespace core {

// What the rooms above know of the game at the moment of an error.
struct GameFacts {
    std::string gameVersion;
    std::string libraryVersion;  // the version of the tables, as logs name it
    std::string platform;
    std::string uid = "none";  // the player's id
    std::string scene;
    uint32_t session_id = 0, level = 0;
    int64_t registerStamp = 0;  // when the player was registered, in seconds of Unix time
};

// A report of one error, as it is stored until the next start.
struct LogForm {
    std::string errorMessage, stackTrace;
    uint32_t elapsedTime = 0;  // since the start: whole seconds, written in milliseconds
    std::string debugLog;      // the lines of the log before the error
    std::string type, platform, social_id = "none", uid;
    uint32_t session_id = 0, level = 0, event_level_id = 0;
    std::string current_scene;
    uint32_t quest = 0;
    int64_t register_ = 0;  // in milliseconds
    bool isOnline = false;
    std::string scene;
    uint32_t used_memory = 0;
    int64_t clientStamp = 0;
    FIELDS(errorMessage, stackTrace, elapsedTime, debugLog, type, platform, social_id, uid, session_id, level,
           event_level_id, current_scene, quest, register_, isOnline, scene, used_memory, clientStamp)

    void Fill(const GameFacts& facts);                 // takes the facts of this moment into the report
    std::string ToJson(const GameFacts& facts) const;  // the document that the server gets
};

}  // namespace core
