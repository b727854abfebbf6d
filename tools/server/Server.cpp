/*
 * Answers a game's requests over TLS from one world, held in memory and written to its file when
 * it has changed. A call goes through ReceiveForm and AnswerCall to Answer, which takes a planned
 * fault, performs the call, turns exceptions into replies and logs a line. Send then delivers the
 * reply, late or cut short where the reply says so. Files and network pages pass through Answer,
 * too. One mutex guards the world, the faults and the sign of the end; Answer holds it while it
 * serves, so nothing served there may lock it again.
 */
#include "server/Server.h"

#include <httplib.h>

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "Places.h"
#include "base/File.h"
#include "base/Text.h"
#include "engine/device/Folder.h"
#include "server/Call.h"
#include "server/Content.h"
#include "server/Faults.h"
#include "server/Network.h"
#include "server/OwnCertificate.h"
#include "server/Records.h"
#include "server/SupportPage.h"
#include "server/methods/Methods.h"

namespace devserver {

namespace {

constexpr const char *AccountsFile = "world.json", *CertificateFile = "certificate.pem";

Json ReadJson(const std::string& name) { return Json::Parse(ReadFile(SourceDir() + "/tools/server/" + name)); }

// Makes the log's line from the method and its values; a value longer than 60 is cut, and its size
// in bytes follows. The message of stat.send is summed up instead and ends the line. AnswerCall
// runs this before the mutex is locked, so several threads may be here at once: the static tables
// are read by the first of them.
std::string Describe(const Call& call) {
    static const Json tables = ReadJson("tables.json");
    constexpr size_t Longest = 60;
    std::string line = call.method;
    for (const Call::Values* values : {&call.arguments, &call.form})
        for (auto& [name, value] : *values) {
            if (call.method == "stat.send" && name == "message") return line + " " + DescribeRecords(value, tables);
            line += fmt::format(" {}={}{}", name, text::Prefix(value, Longest),
                                text::Length(value) > Longest ? fmt::format("... ({} bytes)", value.size()) : "");
        }
    return line;
}

// Read like this it may have any length. A file is a value like the others.
Call::Values ReceiveForm(const httplib::Request& request, const httplib::ContentReader& read) {
    Call::Values form;
    // Begins a new value for each part; append then adds to the last one, however many pieces the
    // part comes in.
    const auto begin = [&form](const auto& part) {
        form.emplace_back(part.name, "");
        return true;
    };
    const auto append = [&form](const char* data, size_t size) {
        form.back().second.append(data, size);
        return true;
    };
    if (request.is_multipart_form_data()) {
        read(begin, append);
        return form;
    }
    // Any other form comes as one body: a single nameless value gathers it before ReadForm takes
    // it apart.
    form.emplace_back();
    read(append);
    return ReadForm(form.back().second);
}

}  // namespace

struct Server::Parts {
    // The order counts: the folder must exist before the certificate and the world use it, and
    // world and host must be set before the thread listens, since handlers read host without a
    // lock of their own. The loop at the end lets nobody have the server before it runs.
    Parts(const Setup& setup, Log log)
        : content(setup.content),
          accounts(setup.accounts),
          course(setup.course),
          isSociable(setup.isSociable),
          log(std::move(log)) {
        std::filesystem::create_directories(setup.accounts);
        certificate.Write(accounts.PathOf(CertificateFile));
        ReadWorld();
        world.isEverybodyAdmin = setup.isEverybodyAdmin;
        http.set_tcp_nodelay(true);           // or each answer takes 40 ms more
        http.set_keep_alive_max_count(1000);  // each new connection costs the game a millisecond or more
        http.Post(R"(/vaderuzoza-\w+/.+)", [this](const httplib::Request& request, httplib::Response& response,
                                                  const httplib::ContentReader& read) {
            Send(response, AnswerCall(request.target, ReceiveForm(request, read)), "application/json");
        });
        http.Get("/static/(.+)", [this](const httplib::Request& request, httplib::Response& response) {
            Send(response, AnswerFile(request.matches[1]), "application/octet-stream");
        });
        http.Get("/network/(.+)", [this](const httplib::Request& request, httplib::Response& response) {
            const std::string page = request.matches[1], name = "network/" + page;
            Send(response, Answer(name, name, [&] { return NetworkPage(page, world, host, Milliseconds()); }),
                 "application/octet-stream");
        });
        // Either way a failure ends as -1: bind_to_port tells only whether it worked,
        // bind_to_any_port returns the port itself.
        const int port = setup.port ? http.bind_to_port("127.0.0.1", setup.port) ? setup.port : -1
                                    : http.bind_to_any_port("127.0.0.1");
        if (port < 0) throw std::runtime_error(fmt::format("port {} is taken", setup.port));
        host = fmt::format("127.0.0.1:{}", port);
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~Parts() {
        {
            // Set under the mutex, so that a delayed answer in Send can't miss it between its
            // check and its wait. It wakes, and the join needn't last as long as the delay.
            std::lock_guard lock(mutex);
            isEnding = true;
        }
        ending.notify_all();
        http.stop();
        thread.join();
    }

    int64_t Milliseconds() const { return course.At(engine::DeviceUtcMilliseconds()); }

    // Goes on with the saved world, or begins with the one in the source folder. Here kept stays
    // empty, so the first Keep writes the file in any case.
    void ReadWorld() {
        if (!accounts.Exists(AccountsFile)) return json::Read(ReadJson("world.json"), world);
        try {
            FromJson(accounts.Read(AccountsFile), world);
        } catch (const JsonError& error) {
            throw std::runtime_error(fmt::format("{}: {}", accounts.PathOf(AccountsFile).string(), error.what()));
        }
    }

    // ---- Requests

    // Serves it, unless a fault comes first.
    Reply Answer(const std::string& subject, const std::string& line, const std::function<Reply()>& serve) {
        // Held until the line is logged: lines stand in the order in which requests were served,
        // and the log must not call Plan, ForgetFaults or Change, which would wait for this same
        // mutex.
        std::lock_guard lock(mutex);
        const auto fault = faults.Take(subject);
        Reply reply;
        std::string outcome = "not done";
        // A fault whose IsDone is false keeps the request from being performed: the world stays as
        // it is, and Spoil gets an empty reply.
        if (!fault || fault->IsDone()) {
            try {
                reply = serve();
                outcome = "done";
            } catch (const Refusal& refusal) {
                reply.body = Envelope("error", Json::Record{{"code", refusal.code}, {"message", refusal.what()}});
                outcome = fmt::format("error {}: {}", refusal.code, refusal.what());
            } catch (const std::filesystem::filesystem_error& failure) {  // there is no such file, or the disk is full
                reply = {.status = 404, .body = outcome = failure.code().message()};
            } catch (const std::exception& failure) {
                reply = {.status = 500, .body = failure.what()};
                outcome = failure.what();
            }
        }
        if (fault) {
            fault->Spoil(reply, host);
            outcome += ", and spoilt as it was told";
        }
        if (log) log(fmt::format("{} -> {}", line, outcome));
        return reply;
    }

    Reply AnswerCall(const std::string& target, Call::Values form) {
        // The path without its query stands in for the method until ReadCall succeeds, so that a
        // call that can't be read still has a name for faults and the log.
        Call call{.method = target.substr(0, target.find('?'))};
        std::string refusal;
        try {
            call = ReadCall(target, std::move(form), SERVER_KEY);
        } catch (const std::exception& failure) {
            refusal = failure.what();
        }
        return Answer(call.method, Describe(call), [&] {
            // Thrown only in here, so that an unreadable call also passes the faults and gets the
            // usual envelope for errors.
            if (!refusal.empty()) throw Refusal(Refusal::WrongParameters, refusal);
            return Reply{.body = Envelope("response", Perform(call))};
        });
    }
    Reply AnswerFile(const std::string& name) {
        return Answer(name, name, [&] { return Reply{.body = content.Read(name)}; });
    }

    Json Perform(const Call& call) {
        const Method* method = FindMethod(call.method);
        // Not a Refusal, so Answer makes status 500 of it, without an envelope.
        if (!method) throw std::runtime_error("no such method");
        Context context{call, world, content, texts, host, Milliseconds(), isSociable};
        // Before the method runs, so that it finds the caller online. A new player isn't found
        // yet. The stamp isn't among the FIELDS, so a call that changes nothing else doesn't cause
        // a write.
        if (Player* caller = world.Find(call.platformId)) caller->seen = context.Now();
        Json answer = (*method)(context);
        Keep();
        return answer;
    }
    // Puts the value beside "system", as in {"response": ..., "system": {"host": ..., "time":
    // ...}}. The time is that of the server's course, not of the machine.
    std::string Envelope(const char* key, const Json& value) const {
        const Json::Record system{{"host", host}, {"pid", 1}, {"time", Milliseconds()}, {"generation", 0}};
        return Json(Json::Record{{key, value}, {"system", system}}).Write();
    }
    // To be called with the mutex held. The whole world is written as text and compared with what
    // the file has. As kept changes only after Replace, a write that throws is tried again next
    // time.
    void Keep() {
        std::string text = ToJson(world);
        if (text == kept) return;
        accounts.Replace(AccountsFile, text);
        kept = std::move(text);
    }

    // Runs after Answer has let go of the mutex. The wait for a delay releases it as well, so
    // other requests are served meanwhile.
    void Send(httplib::Response& response, const Reply& reply, const char* type) {
        if (reply.delay > 0) {
            std::unique_lock lock(mutex);
            ending.wait_for(lock, std::chrono::seconds(reply.delay), [this] { return isEnding; });
        }
        response.status = reply.status;
        if (!reply.location.empty()) response.set_header("Location", reply.location);
        if (reply.sent == std::string::npos) return response.set_content(reply.body, type);
        // One byte more than there is, so the answer falls short even if all of the body is sent.
        // With a body of 100 bytes and sent = 40, 101 are promised and 40 come; then false makes
        // httplib give up the connection. The reply is copied, since this runs after Send has
        // returned.
        const size_t promised = reply.body.size() + 1;
        response.set_content_provider(promised, type, [reply](size_t, size_t, httplib::DataSink& sink) {
            sink.write(reply.body.data(), reply.sent);
            return false;
        });
    }

    const Content content;
    const engine::Folder accounts;
    const engine::Course course;
    const bool isSociable;
    const Log log;
    const Json texts = ReadJson("texts.json");
    // Must stand before http, which is built from it. Members are destroyed from the last to the
    // first, so http goes before the world and the mutex that its handlers use.
    OwnCertificate certificate;
    std::string host;

    std::mutex mutex;  // one request at a time; all that follows is changed by them
    World world;
    std::string kept;  // the world as it stands in its file
    Faults faults;
    bool isEnding = false;
    std::condition_variable ending;

    SupportPage support{log};
    httplib::SSLServer http{certificate.Setup()};
    std::thread thread;
};

Server::Server(const Setup& setup, Log log) : _parts(std::make_unique<Parts>(setup, std::move(log))) {}
// Defined here, where Parts is complete: unique_ptr can't delete it from the header.
Server::~Server() = default;

const std::string& Server::Host() const { return _parts->host; }
const std::string& Server::SupportSite() const { return _parts->support.Address(); }
std::filesystem::path Server::Certificate() const { return _parts->accounts.PathOf(CertificateFile); }

void Server::Plan(const Fault& fault) {
    std::lock_guard lock(_parts->mutex);
    _parts->faults.Add(fault);
}

void Server::ForgetFaults() {
    std::lock_guard lock(_parts->mutex);
    _parts->faults.Clear();
}

// Runs the change between two requests. It must not call Plan, ForgetFaults or Change itself, as
// the mutex is already locked.
void Server::Change(const std::function<void(World&)>& change) {
    std::lock_guard lock(_parts->mutex);
    change(_parts->world);
    _parts->Keep();
}

}  // namespace devserver
