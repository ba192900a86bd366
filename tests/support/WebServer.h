#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Orvanta {

// A web server on this machine that handles one request at a time.
class WebServer {
public:
    struct Page {
        std::string Body;
        std::string Headers = {};              // "Content-MD5: ...\r\n"
        bool IsCutOff = false;                 // the connection is closed after half of the body
        std::chrono::milliseconds Delay = {};  // before the response
        const char* Status = "200 OK";
    };
    // Makes a page from the query and the posted body. Called on the server's thread.
    using Handler = std::function<Page(const std::string& query, const std::string& posted)>;

    explicit WebServer(int port = 0);  // 0 means any free port
    ~WebServer();

    std::string Address() const;  // http://127.0.0.1:4711
    void Put(const std::string& path, Page page);
    void SetHandler(const std::string& path, Handler handler);
    // Returns the requests since the last call, such as "GET /maps/harbour.png", in their order.
    std::vector<std::string> TakeRequests();
    std::string LastPostBody();  // the body of the last POST request

private:
    void HandleRequests();
    // Returns the whole response to a request such as "GET /maps/harbour.png".
    std::string Respond(const std::string& request, const std::string& body);

    int _socket;
    std::mutex _mutex;
    std::map<std::string, Page> _pages;
    std::map<std::string, Handler> _handlers;
    std::vector<std::string> _requests;
    std::string _lastPostBody;
    std::thread _thread;
};

}  // namespace Orvanta
