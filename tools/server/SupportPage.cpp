/*
 * Serves one page over plain http that shows the parameters of its own request as a table. The
 * constructor binds a free port, starts a thread that listens and returns once it runs; the
 * destructor stops the server, then joins the thread. The log is called from the server's threads.
 */
#include "server/SupportPage.h"

#include <fmt/format.h>
#include <httplib.h>

#include <thread>

#include "base/Text.h"

namespace devserver {

namespace {

std::string Escaped(std::string text) {
    // The ampersand must come first: "<" becomes "&lt;", and a later turn for "&" would make
    // "&amp;lt;" of that.
    constexpr std::pair<const char*, const char*> Signs[] = {{"&", "&amp;"}, {"<", "&lt;"}, {">", "&gt;"}};
    for (const auto& [sign, name] : Signs) text = text::Replace(std::move(text), sign, name);
    return text;
}

std::string PageOf(const httplib::Params& told) {
    std::string rows;
    for (const auto& [key, value] : told)
        rows += fmt::format("<tr><th>{}</th><td>{}</td></tr>\n", Escaped(key), Escaped(value));
    // Doubled braces are single ones in the page, as fmt takes single ones for its own.
    return fmt::format(
        "<!doctype html><meta charset=\"utf-8\"><meta name=\"viewport\" content=\"width=device-width\">"
        "<title>Help</title>\n"
        "<style>body{{font:18px sans-serif;margin:2em;background:#fff0cf;color:#5c3512}}th{{text-align:left;"
        "padding-right:2em}}</style>\n"
        "<h1>How can we help?</h1>\n<p>This is what the game has told:</p>\n<table>\n{}</table>\n",
        rows);
}

}  // namespace

struct SupportPage::Parts {
    httplib::Server http;
    std::string address;
    std::thread thread;
};

SupportPage::SupportPage(std::function<void(const std::string&)> log) : _parts(std::make_unique<Parts>()) {
    _parts->http.Get("/site/support.index/", [log = std::move(log)](const auto& request, auto& response) {
        response.set_content(PageOf(request.params), "text/html");
        if (log) log("support page " + request.target);
    });
    const int port = _parts->http.bind_to_any_port("127.0.0.1");
    if (port < 0) throw std::runtime_error("there is no port for the support page");
    // Set before the thread starts and not changed after, so Address needs no lock.
    _parts->address = fmt::format("http://127.0.0.1:{}", port);
    _parts->thread = std::thread([this] { _parts->http.listen_after_bind(); });
    while (!_parts->http.is_running()) std::this_thread::yield();
}

SupportPage::~SupportPage() {
    _parts->http.stop();
    _parts->thread.join();
}

const std::string& SupportPage::Address() const { return _parts->address; }

}  // namespace devserver
