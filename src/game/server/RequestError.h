#pragma once
#include <string>

#include "game/server/Response.h"

namespace game::server {

// Those of the server itself arrive as numbers and are written in decimal.
namespace RequestErrorCode {
inline constexpr const char *PARSE_ERROR_CODE = "ParseError", *HTTP_ERROR_CODE = "HttpError",
                            *NETWORK_ERROR_CODE = "NetworkError", *DEBUG_FAIL_ERROR_CODE = "DebugFail",
                            *REFUSED_ERROR_CODE = "Refused";
inline constexpr int USER_NOT_FOUND_CODE = 1;
inline constexpr int REQUIRED_PARAM_ERROR_CODE = 4;  // nothing but reports of errors is sent after it
inline constexpr int SESSION_ERROR_CODE = 6;         // the player goes on at another device
inline constexpr int TRANSACTION_ALREADY_EXIST = 104;
// Of the game's own alerts.
inline constexpr int INTERNET_CONNECTION_FAILED = 10001, INIT_REQUEST_FAILED = 10002, AUTH_REQUEST_FAILED = 10003,
                     SOCIAL_AUTH_FAILED = 10100;
}  // namespace RequestErrorCode

// Why a request has no answer. `request` says which one: "id: 3 method: ping".
struct RequestError {
    bool IsInternal = false;  // the answer came, but can't be read
    std::string Code, Type, Title, Message, Stack;

    static RequestError Unreadable(const std::string& request, const std::string& answer, const std::string& why);
    static RequestError Http(const std::string& request, const std::string& why);
    static RequestError Network(const std::string& request, const std::string& why);
    static RequestError DebugFail(const std::string& request);
    static RequestError Refused(const std::string& request);  // the error of a request that was never sent
    static RequestError OfServer(const ErrorData& error);

    bool Is(auto code) const { return Code == std::to_string(static_cast<int>(code)); }
    std::string ToString() const;
};

}  // namespace game::server
