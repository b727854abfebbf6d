/*
 * Spoils the server's replies in the ways that the table of kinds lists. ReadFault turns a text
 * into a Fault that points at its row there; Faults keeps them in the order of adding, and Take
 * hands out the first that fits a subject. IsDone has to be asked before the request is served,
 * and Spoil comes after, since some kinds alter an answer that must already be there.
 */
#include "server/Faults.h"

#include <algorithm>
#include <stdexcept>

#include "base/Text.h"

namespace devserver {

struct Fault::Kind {
    std::string_view name, help;
    int number;   // if none is given
    bool isDone;  // the request is served, but its answer is spoilt
    void (*spoil)(Reply& reply, int number, const std::string& host);
};

namespace {

using Host = const std::string&;

// Faults point at these rows, which last as long as the program. "missing" and "lost" spoil the
// reply alike and differ only in isDone, that is, in whether the request takes effect.
const Fault::Kind Kinds[] = {
    {"late", "the answer comes so many seconds later", 3, true,
     [](Reply& reply, int seconds, Host) { reply.delay = seconds; }},
    {"missing", "nothing is done, and the connection ends", 0, false, [](Reply& reply, int, Host) { reply.sent = 0; }},
    {"lost", "all is done, but the connection ends without an answer", 0, true,
     [](Reply& reply, int, Host) { reply.sent = 0; }},
    {"cut", "the connection ends amid the answer", 0, true,
     [](Reply& reply, int, Host) { reply.sent = reply.body.size() / 2; }},
    {"http", "an error of HTTP", 500, false, [](Reply& reply, int status, Host) { reply.status = status; }},
    {"text", "a page for people instead of an answer", 0, false,
     [](Reply& reply, int, Host) { reply.body = "<html>Back soon!</html>"; }},
    {"empty", "an answer that says nothing", 0, false, [](Reply& reply, int, Host) { reply.body = "{}"; }},
    {"error", "an error of the server with that code", 6, false,
     [](Reply& reply, int code, Host) {
         reply.body = fmt::format(R"({{"error":{{"code":{},"message":"as it was told"}}}})", code);
     }},
    {"redirect", "asks to try again with process so-and-so", 2, false,
     [](Reply& reply, int process, Host host) {
         reply.body = fmt::format(R"({{"redirect":{{"host":"{}","pid":"{}"}}}})", host, process);
     }},
    {"no-libraries", "a greeting that names no tables", 0, true,
     [](Reply& reply, int, Host) { reply.body = text::Replace(reply.body, R"("libraryList")", R"("nothing")"); }},
    {"english", "a greeting in English, whatever the player has chosen", 0, true,
     [](Reply& reply, int, Host) { reply.body = text::Replace(reply.body, R"("locale":"ru")", R"("locale":"en")"); }},
    {"bytes", "one byte is wrong", 0, true,
     [](Reply& reply, int, Host) {
         // In a body of 10 bytes, byte 5 has its lowest bit flipped; the length stays the same.
         if (!reply.body.empty()) reply.body[reply.body.size() / 2] ^= 1;
     }},
};

constexpr std::string_view Lasting = ",always";

}  // namespace

bool Fault::IsDone() const { return kind->isDone; }
void Fault::Spoil(Reply& reply, const std::string& host) const { kind->spoil(reply, number, host); }

Fault ReadFault(std::string_view text) {
    const bool isLasting = text.ends_with(Lasting);
    if (isLasting) text.remove_suffix(Lasting.size());
    // "ping=error:6" gives the subject "ping", the kind "error" and the number 6. The min keeps
    // both cuts within the text if there is no =.
    const size_t equals = std::min(text.find('='), text.size());
    const auto what = text::Split(text.substr(std::min(equals + 1, text.size())), ':');
    const auto kind = std::ranges::find(Kinds, what[0], &Fault::Kind::name);
    // The 0 only tells a number that is left out from one that can't be read; the kind's own
    // number replaces it below.
    const auto number = what.size() > 1 ? text::ToNumber<int>(what[1]) : std::optional<int>(0);
    if (kind == std::end(Kinds) || equals == 0 || !number)
        throw std::runtime_error(fmt::format("no such fault: {}", text));
    return {std::string(text.substr(0, equals)), kind, what.size() > 1 ? *number : kind->number, isLasting};
}

std::string FaultsHelp() {
    std::string help;
    // A default other than 0 is shown with the name, as in "late:3". The view of that temporary
    // string holds until the statement ends.
    for (const Fault::Kind& kind : Kinds)
        help += fmt::format("  {:<14}{}\n", kind.number ? fmt::format("{}:{}", kind.name, kind.number) : kind.name,
                            kind.help);
    return help;
}

std::optional<Fault> Faults::Take(std::string_view subject) {
    const auto found = std::ranges::find_if(_faults, [&](const Fault& fault) {
        // A subject with a slash is a file and need only begin as the fault says; a method must
        // match in full.
        const bool isFile = subject.find('/') != std::string_view::npos;
        return fault.subject == "*" || (isFile ? subject.starts_with(fault.subject) : subject == fault.subject);
    });
    if (found == _faults.end()) return {};
    // Copied first, as erasing makes the iterator invalid.
    const Fault fault = *found;
    if (!fault.isLasting) _faults.erase(found);
    return fault;
}

}  // namespace devserver
