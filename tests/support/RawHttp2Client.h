#pragma once

#include <arpa/inet.h>
#include <fcntl.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdint>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Orvanta {

// A connection to a backend on which a test can send any HTTP/2 frames. By default it comes from 127.0.0.3,
// which the backend doesn't treat as local.
class RawHttp2Client {
public:
    enum Type : uint8_t {
        Data,
        Headers,
        Priority,
        Reset,
        Settings,
        Push,
        Ping,
        GoAway,
        Window,
        Continuation
    };
    enum Flag : uint8_t { None = 0, EndOfStream = 1, EndOfHeaders = 4 };

    explicit RawHttp2Client(int port, bool isListening = true, const char* from = "127.0.0.3",
        std::string_view preface = "PRI * HTTP/2.0\r\n\r\nSM\r\n\r\n")
        : _isListening(isListening),
          _line(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        signal(SIGPIPE, SIG_IGN);  // the server may close the connection during a write
        const sockaddr_in here = At(from, 0), there = At("127.0.0.1", port);
        bind(_line, reinterpret_cast<const sockaddr*>(&here), sizeof here);
        connect(_line, reinterpret_cast<const sockaddr*>(&there), sizeof there);
        static SSL_CTX* const context = SSL_CTX_new(TLS_client_method());
        _tls = SSL_new(context);
        constexpr std::string_view http2 = "\x02h2";
        SSL_set_alpn_protos(_tls, reinterpret_cast<const uint8_t*>(http2.data()), unsigned(http2.size()));
        SSL_set_fd(_tls, _line);
        _isOpen = SSL_connect(_tls) == 1;
        fcntl(_line, F_SETFL, O_NONBLOCK);
        Say(std::string(preface) + Frame(Settings, None, 0, ""));
    }
    ~RawHttp2Client() {
        SSL_free(_tls);
        close(_line);
    }
    RawHttp2Client(const RawHttp2Client&) = delete;

    // Returns false if the connection is closed, or accepts no data for a second.
    bool Say(std::string_view bytes) {
        while (_isOpen && !bytes.empty()) {
            Listen();
            const int said = SSL_write(_tls, bytes.data(), int(std::min<size_t>(bytes.size(), 16'384)));
            if (said > 0)
                bytes.remove_prefix(size_t(said));
            else if (SSL_get_error(_tls, said) != SSL_ERROR_WANT_WRITE)
                _isOpen = false;
            else if (pollfd room{_line, short(POLLOUT | (_isListening ? POLLIN : 0)), 0};
                     poll(&room, 1, 1000) <= 0)
                return false;
        }
        return _isOpen;
    }
    // Sends a TLS key update without any data.
    bool ChangeKey() {
        SSL_key_update(_tls, SSL_KEY_UPDATE_NOT_REQUESTED);
        while (_isOpen) {
            const int done = SSL_do_handshake(_tls);
            if (done == 1) return true;
            if (SSL_get_error(_tls, done) != SSL_ERROR_WANT_WRITE) _isOpen = false;
            if (pollfd room{_line, POLLOUT, 0}; poll(&room, 1, 1000) <= 0) return false;
        }
        return false;
    }
    bool IsOpen() {
        Listen();
        pollfd end{_line, POLLRDHUP, 0};
        return _isOpen && poll(&end, 1, 0) == 0;
    }

    // Returns how many bytes the server's flow control has allowed on a stream so far. A proxy closes the
    // connection of a client that sends more.
    size_t MayHaveSaid(uint32_t stream) {
        Listen();
        constexpr size_t atFirst = 65'535;
        return atFirst + _more[stream];
    }

    static sockaddr_in At(const char* address, int port) {
        sockaddr_in at{};
        at.sin_family = AF_INET;
        at.sin_port = htons(uint16_t(port));
        inet_pton(AF_INET, address, &at.sin_addr);
        return at;
    }

    static std::string Frame(Type type, int flags, uint32_t stream, std::string_view content) {
        std::string frame;
        const uint32_t size = uint32_t(content.size());
        for (const uint32_t part : {size >> 16, size >> 8, size, uint32_t(type), uint32_t(flags),
                 stream >> 24, stream >> 16, stream >> 8, stream})
            frame += char(part);
        return frame.append(content);
    }
    static std::string Header(std::string_view name, std::string_view value) {
        return '\0' + Text(name) + Text(value);
    }
    // Returns the headers with which each gRPC call begins.
    static std::string Call(std::string_view path, std::string_view token) {
        constexpr char post = char(0x83), https = char(0x87), pathNamed = 4, authorityNamed = 1;
        return std::string{post, https, pathNamed} + Text(path) + authorityNamed + Text("here") +
               Header("te", "trailers") + Header("content-type", "application/grpc") + Header("token", token);
    }
    static std::string Message(std::string_view content, size_t promised = 0, bool isPacked = false) {
        const size_t size = promised ? promised : content.size();
        return std::string{char(isPacked), char(size >> 24), char(size >> 16), char(size >> 8), char(size)}
            .append(content);
    }

private:
    static std::string Text(std::string_view text) {
        if (text.size() >= 127) throw std::invalid_argument("too long for a length of one byte");
        return char(text.size()) + std::string(text);
    }
    void Listen() {
        char heard[16'384];
        while (_isOpen && _isListening) {
            const int size = SSL_read(_tls, heard, sizeof heard);
            if (size > 0) {
                Hear({heard, size_t(size)});
                continue;
            }
            _isOpen = SSL_get_error(_tls, size) == SSL_ERROR_WANT_READ;
            return;
        }
    }

    void Hear(std::string_view part) {
        const auto number = [this](size_t at, size_t size) {
            size_t value = 0;
            for (const char byte : _heard.substr(at, size)) value = value << 8 | uint8_t(byte);
            return value;
        };
        _heard.append(part);
        constexpr size_t head = 9;
        while (_heard.size() >= head && _heard.size() >= head + number(0, 3)) {
            if (number(3, 1) == Window) _more[uint32_t(number(5, 4))] += number(head, 4);
            _heard.erase(0, head + number(0, 3));
        }
    }

    const bool _isListening;
    const int _line;
    SSL* _tls;
    bool _isOpen = false;
    std::string _heard;
    std::map<uint32_t, size_t> _more;  // window updates by stream
};

}  // namespace Orvanta
