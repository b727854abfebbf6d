#pragma once
#include <string>
#include <vector>

#include "game/server/Response.h"

namespace game::server {

// Values as they stand in an address.
inline std::string Text(bool value) { return value ? "true" : "false"; }
inline std::string Text(int value) { return std::to_string(value); }

// A call of one of the server's methods. Arguments travel in its address and are signed; long texts go in a form beside
// them.
class BaseRequest {
public:
    using Values = std::vector<std::pair<std::string, std::string>>;

    explicit BaseRequest(std::string method) : _method(std::move(method)) {}

    void AddArgument(std::string key, std::string value) { _args.emplace_back(std::move(key), std::move(value)); }
    void AddWWWArgument(std::string key, std::string value) { _form.emplace_back(std::move(key), std::move(value)); }
    bool CanSendOnFatalError = false;

    const std::string& Method() const { return _method; }
    const Values& Args() const { return _args; }
    const Values& WwwFormData() const { return _form; }

private:
    std::string _method;
    Values _args, _form;
};

// With the kind of its answer.
template <class T>
class Request : public BaseRequest {
public:
    using BaseRequest::BaseRequest;
};

}  // namespace game::server
