/*
 * Turns a signed address and the form beside it into a Call, and gives the call's values out
 * typed. ReadCall splits the address, cuts the protocol's own values off the arguments, checks the
 * signature over the rest and only then reads who is calling. A method then asks the Call for its
 * values by name, and one that is missing or malformed throws a Refusal with the code
 * WrongParameters.
 */
#include "server/Call.h"

#include <algorithm>

#include "base/Json.h"
#include "base/Text.h"
#include "engine/device/Crypto.h"

namespace devserver {

namespace {

// The pointer leads into the list itself, so it holds only until the list changes. Of several
// values with one name, the first counts.
const std::string* Find(const Call::Values& values, std::string_view name) {
    const auto found = std::ranges::find(values, name, &Call::Values::value_type::first);
    return found == values.end() ? nullptr : &found->second;
}

// "a%20b+c" gives "a b c"; a % too near the end to have two digits behind it stays as it is.
std::string Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        int byte = 0;
        const char* digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            plain += static_cast<char>(byte);
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

// Cuts a value off that belongs to the protocol, not to the method.
std::string Take(Call::Values& values, std::string_view name) {
    const auto found = std::ranges::find(values, name, &Call::Values::value_type::first);
    if (found == values.end()) throw Refusal(Refusal::WrongParameters, fmt::format("no {} in the address", name));
    std::string value = std::move(found->second);
    values.erase(found);
    return value;
}

// Over the arguments in the order in which they came.
std::string Signature(const Call::Values& arguments, const std::string& format, const std::string& who,
                      const std::string& key) {
    // Sorting moves the arguments as one block: uid=5 and n=2 give the parts authvars=...,
    // format=json and uid=5&n=2. The key is added after the sort, so it comes last whatever it
    // begins with.
    std::vector<std::string> each;
    for (auto& [name, value] : arguments) each.push_back(name + "=" + value);
    std::vector<std::string> parts{"authvars=" + who, "format=" + format, text::Join(each, "&")};
    std::ranges::sort(parts);
    parts.push_back(key);
    return engine::crypto::Hex(engine::crypto::Md5(text::Join(parts, "&")));
}

struct Authvars {
    std::string platformId, locale, platformName;
    FIELDS(platformId, locale, platformName)
};

}  // namespace

std::string LoginOf(const std::string& network, const std::string& id) {
    return network.empty() ? id : network + ":" + id;
}

bool Call::Has(std::string_view name) const { return Find(arguments, name) != nullptr; }

const std::string& Call::Text(std::string_view name) const {
    // An argument in the address goes before one of the same name in the form.
    const std::string* value = Find(arguments, name);
    if (!value) value = Find(form, name);
    if (!value) throw Refusal(Refusal::WrongParameters, fmt::format("{} wants {}", method, name));
    return *value;
}

int Call::Number(std::string_view name) const {
    const auto number = text::ToNumber<int>(Text(name));
    if (!number) throw Refusal(Refusal::WrongParameters, fmt::format("{}: {} is no number", method, name));
    return *number;
}

std::vector<int> Call::Numbers(std::string_view name) const {
    try {
        return FromJson<std::vector<int>>(Text(name));
    } catch (const JsonError& error) {
        throw Refusal(Refusal::WrongParameters, fmt::format("{}: {}: {}", method, name, error.what()));
    }
}

Call::Values ReadForm(std::string_view body) {
    Call::Values values;
    for (std::string_view pair : text::Split(body, '&')) {
        // The first = divides: "a=b=c" is a with the value "b=c". Without any, the whole pair is
        // the name and the value is empty; a pair without a name is dropped.
        const size_t end = std::min(pair.find('='), pair.size());
        if (end > 0) values.emplace_back(pair.substr(0, end), Unescape(pair.substr(std::min(end + 1, pair.size()))));
    }
    return values;
}

Call ReadCall(std::string_view address, Call::Values form, const std::string& key) {
    const size_t end = std::min(address.find('?'), address.size());
    // A path without a slash is the method as a whole, since npos + 1 is 0.
    const std::string_view path = address.substr(0, end);
    Call call{.method = std::string(path.substr(path.rfind('/') + 1)),
              .arguments = ReadForm(address.substr(std::min(end + 1, address.size()))),
              .form = std::move(form)};
    // These must leave the arguments before the signature is computed, as it counts them apart
    // from the rest.
    const std::string signature = Take(call.arguments, "sig"), format = Take(call.arguments, "format"),
                      who = Take(call.arguments, "authvars");
    if (signature != Signature(call.arguments, format, who, key))
        throw Refusal(Refusal::WrongParameters, "wrong signature");
    const auto caller = FromJson<Authvars>(who);
    call.platformId = LoginOf(caller.platformName, caller.platformId);
    call.locale = caller.locale;
    return call;
}

}  // namespace devserver
