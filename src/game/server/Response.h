#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Log.h"

namespace game::server {

// A part of an answer that the rest doesn't need: where it can't be read, it counts as missing.
template <class T>
struct Spare : T {
    friend void Read(const Json& from, Spare& to) {
        try {
            json::Read(from, static_cast<T&>(to));
        } catch (const JsonError& failure) {
            logs::Error("The server's answer has an odd part{}", failure.what());
            to = {};
        }
    }
};

// The answer of methods that say no more than that they are done: in any words, as some languages write {} like [].
struct Response : Json {};

struct ErrorData {
    int code = 0;
    std::string type, message, meta;
    std::vector<std::string> stack;
    FIELDS(code, type, message, meta, stack)

    bool IsThere() const { return code != 0 || !(type + message + meta).empty() || !stack.empty(); }
};

// Send it again, to another host or another process of the server.
struct RedirectData {
    std::string project, host, pid;
    FIELDS(project, host, pid)

    bool IsThere() const { return !(project + host + pid).empty(); }
};

struct SystemData {
    std::string host;
    int pid = 0;
    uint64_t time = 0;  // Unix time in milliseconds; 0 in an answer that has none
    float generation = 0;
    FIELDS(host, pid, time, generation)
};

// What every answer is wrapped in; its `response` is read by whoever knows its kind.
struct ResponseData {
    ErrorData error;
    RedirectData redirect;
    Json response;
    SystemData system;
    FIELDS(error, redirect, system)

    static ResponseData Parse(std::string_view answer);  // throws JsonError
};

}  // namespace game::server
