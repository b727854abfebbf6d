#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace devserver {

// Why a method isn't done; games get the code.
struct Refusal : std::runtime_error {
    enum Common { NoSuchUser = 1, WrongParameters = 4, UnknownProduct = 100, TransactionExists = 104 };
    Refusal(int code, const std::string& why) : std::runtime_error(why), code(code) {}
    int code;
};

// A method that a game calls: arguments in the address, long texts and files in a form beside it.
struct Call {
    using Values = std::vector<std::pair<std::string, std::string>>;

    std::string method;
    Values arguments, form;
    std::string platformId, locale;  // who calls, as LoginOf names players, and in which language

    bool Has(std::string_view name) const;
    const std::string& Text(std::string_view name) const;  // the argument; refuses the call if it has no such one
    int Number(std::string_view name) const;
    std::vector<int> Numbers(std::string_view name) const;  // the numbers of an argument that is a list, such as [3,7]
};

// What somebody is known by: the server's own id, or that of a social network.
std::string LoginOf(const std::string& network, const std::string& id);

Call::Values ReadForm(std::string_view body);

// Refuses a call that isn't signed with the key.
Call ReadCall(std::string_view address, Call::Values form, const std::string& key);

}  // namespace devserver
