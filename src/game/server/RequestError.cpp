/*
 * Builds the error for each way a request can fail and writes it out as text. Errors made on this
 * side carry a word as their code, those of the server a decimal number, so Is() with a number
 * matches only the latter. Text quoted from an answer has its logins masked first.
 */
#include "game/server/RequestError.h"

#include <fmt/core.h>

#include "base/Text.h"

namespace game::server {

using namespace RequestErrorCode;

// A greeting has the login of a new player in it, and what is quoted goes into the log.
static std::string WithoutLogins(std::string answer) {
    constexpr std::string_view Key = "\"platformId\"";
    // Masks the value behind each key: "platformId": "abc" becomes "platformId": "***". A value
    // that isn't a string is left as it is, and the search goes on behind it.
    for (size_t at = answer.find(Key); at != answer.npos; at = answer.find(Key, at)) {
        at = answer.find_first_not_of(" \t\r\n:", at + Key.size());
        if (at == answer.npos || answer[at] != '"') continue;
        const size_t end = answer.find('"', ++at);
        // Without a closing quote, as when the text was cut inside the value, everything to the
        // end is replaced.
        answer.replace(at, end == answer.npos ? end : end - at, "***");
    }
    return answer;
}

RequestError RequestError::Unreadable(const std::string& request, const std::string& answer, const std::string& why) {
    constexpr size_t Quoted = 200, Looked = 2000;  // reports of errors travel inside an address
    // Masking can shorten the text and draw later parts into the 200 that are quoted, so a longer
    // beginning is masked before the final cut.
    const std::string beginning = WithoutLogins(std::string(text::Prefix(answer, Looked)));
    return {true,
            PARSE_ERROR_CODE,
            "client",
            "Parse response error",
            fmt::format("Can't parse request {} response: {}", request, text::Prefix(beginning, Quoted)),
            why};
}

RequestError RequestError::Http(const std::string& request, const std::string& why) {
    return {false, HTTP_ERROR_CODE, "client", "HTTP error",
            fmt::format("Request {} handled http error {}", request, why)};
}

RequestError RequestError::Network(const std::string& request, const std::string& why) {
    return {false, NETWORK_ERROR_CODE, "client", "Network error",
            fmt::format("Request {} handled network error {}", request, why)};
}

RequestError RequestError::DebugFail(const std::string& request) {
    return {false, DEBUG_FAIL_ERROR_CODE, "client", "Debug Fail",
            fmt::format("Request {} handled debug fail error", request)};
}

RequestError RequestError::Refused(const std::string& request) {
    return {false, REFUSED_ERROR_CODE, "client", "Refused",
            fmt::format("Request {} isn't sent after a fatal error", request)};
}

RequestError RequestError::OfServer(const ErrorData& error) {
    // Code 6 becomes "6", the form that Is(SESSION_ERROR_CODE) compares with. The stack stays
    // empty if the server sent no lines.
    std::string stack;
    for (auto& line : error.stack) stack += line + "\n";
    return {false, std::to_string(error.code), "server", "Server error", error.message, stack};
}

std::string RequestError::ToString() const {
    return fmt::format("RequestError:\nIsInternal={}\nCode={}\nType={}\nTitle={}\nMessage={}\nContext=\nStack: {}",
                       IsInternal ? "True" : "False", Code, Type, Title, Message, Stack);
}

}  // namespace game::server
