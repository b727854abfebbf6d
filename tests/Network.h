/*
 * Serves files from a map over local HTTP and records what was asked for. The constructor returns
 * once the server is running on a thread of its own, and the destructor ends that thread.
 */
#pragma once
#include <httplib.h>

#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A content network on this machine. Files that it hasn't are missing; while it is held it doesn't answer.
struct Network {
    Network() {
        server.Get(".*", [this](auto& request, auto& answer) {
            {
                // Released before the wait below, so that Asked can answer while the network is
                // held.
                std::lock_guard guard(lock);
                // The path comes with a slash in front: "/a/b.txt" is kept as "a/b.txt", the form
                // of the keys in files.
                asked.push_back(request.path.substr(1));
                auto file = files.find(asked.back());
                answer.status = file == files.end() ? 404 : 200;
                if (file != files.end()) answer.set_content(file->second, "text/plain");
            }
            while (isHeld) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~Network() {
        // Must come first: a held request would loop on, and the thread couldn't be joined.
        isHeld = false;
        server.stop();
        thread.join();
    }
    std::string Url(const std::string& file) const { return "http://127.0.0.1:" + std::to_string(port) + "/" + file; }
    std::vector<std::string> Asked() {
        std::lock_guard guard(lock);
        return asked;
    }
    std::map<std::string, std::string> files;
    std::atomic<bool> isHeld = false;

private:
    std::mutex lock;
    std::vector<std::string> asked;
    httplib::Server server;
    int port = 0;
    std::thread thread;
};
