#pragma once
#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/device/Http.h"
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

    void AddArgument(std::string key, std::string value) {  // adds an argument; each key may be added once
        if (std::ranges::find(_args, key, &Values::value_type::first) != _args.end())
            throw std::invalid_argument("two arguments are called " + key);
        _args.emplace_back(std::move(key), std::move(value));
    }
    void AddWWWArgument(std::string key, std::string value) { _form.emplace_back(std::move(key), std::move(value)); }
    void AddBinaryData(std::string fieldName, std::string contents, std::string fileName = {},
                       std::string mimeType = "application/octet-stream") {
        if (fileName.empty()) fileName = fieldName + ".dat";
        _files.push_back({std::move(fieldName), std::move(contents), std::move(fileName), std::move(mimeType)});
    }
    bool CanSendOnFatalError = false;

    const std::string& Method() const { return _method; }
    const Values& Args() const { return _args; }
    const Values& WwwFormData() const { return _form; }
    const std::vector<engine::HttpFile>& BinaryData() const { return _files; }

private:
    std::string _method;
    Values _args, _form;
    std::vector<engine::HttpFile> _files;
};

// A request that knows the type of its answer.
template <class T>
class Request : public BaseRequest {
public:
    using BaseRequest::BaseRequest;
    int Id() const { return _id; }  // the request's number, counted from 1 for each kind of answer

private:
    static inline int _lastId = 0;
    int _id = ++_lastId;
};

}  // namespace game::server
