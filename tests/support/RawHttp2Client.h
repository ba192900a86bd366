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
#include <stdexcept>
#include <string>
#include <string_view>

namespace Orvanta {

// A connection to a backend on which a test can send any HTTP/2 frames. By default it comes from 127.0.0.3,
// which the backend doesn't treat as local.
class RawHttp2Client {
public:
    // The types of frames have the values of the HTTP/2 protocol.
    enum Type : uint8_t {
        Data,
        Headers,
        Priority,
        ResetStream,
        Settings,
        PushPromise,
        Ping,
        GoAway,
        WindowUpdate,
        Continuation
    };
    enum Flag : uint8_t { None = 0, EndOfStream = 1, EndOfHeaders = 4 };

    // If `readsResponses` is false, the server's responses fill the buffers of the connection.
    explicit RawHttp2Client(int port, bool readsResponses = true, const char* from = "127.0.0.3",
        std::string_view preface = "PRI * HTTP/2.0\r\n\r\nSM\r\n\r\n")
        : _readsResponses(readsResponses),
          _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        signal(SIGPIPE, SIG_IGN);  // the server may close the connection during a write
        const sockaddr_in local = SocketAddress(from, 0), server = SocketAddress("127.0.0.1", port);
        bind(_socket, reinterpret_cast<const sockaddr*>(&local), sizeof local);
        connect(_socket, reinterpret_cast<const sockaddr*>(&server), sizeof server);
        static SSL_CTX* const context = SSL_CTX_new(TLS_client_method());
        _tls = SSL_new(context);
        constexpr std::string_view http2 = "\x02h2";
        SSL_set_alpn_protos(_tls, reinterpret_cast<const uint8_t*>(http2.data()), unsigned(http2.size()));
        SSL_set_fd(_tls, _socket);
        _isOpen = SSL_connect(_tls) == 1;
        fcntl(_socket, F_SETFL, O_NONBLOCK);
        Send(std::string(preface) + Frame(Settings, None, 0, ""));
    }
    ~RawHttp2Client() {
        SSL_free(_tls);
        close(_socket);
    }
    RawHttp2Client(const RawHttp2Client&) = delete;

    // Returns false if the connection is closed, or accepts no data for a second.
    bool Send(std::string_view bytes) {
        while (_isOpen && !bytes.empty()) {
            ReadResponses();
            const int written = SSL_write(_tls, bytes.data(), int(std::min<size_t>(bytes.size(), 16'384)));
            if (written > 0)
                bytes.remove_prefix(size_t(written));
            else if (SSL_get_error(_tls, written) != SSL_ERROR_WANT_WRITE)
                _isOpen = false;
            else if (!WaitUntilWritable(_readsResponses ? POLLIN : 0))
                return false;
        }
        return _isOpen;
    }
    // Sends a TLS key update without any data.
    bool SendKeyUpdate() {
        SSL_key_update(_tls, SSL_KEY_UPDATE_NOT_REQUESTED);
        while (_isOpen) {
            const int result = SSL_do_handshake(_tls);
            if (result == 1) return true;
            if (SSL_get_error(_tls, result) != SSL_ERROR_WANT_WRITE) _isOpen = false;
            if (!WaitUntilWritable()) return false;
        }
        return false;
    }
    bool IsOpen() {
        ReadResponses();
        pollfd hangup{_socket, POLLRDHUP, 0};
        return _isOpen && poll(&hangup, 1, 0) == 0;
    }

    // Returns how many bytes the server's flow control has allowed on a stream so far. A proxy closes the
    // connection of a client that sends more.
    size_t AllowedBytes(uint32_t stream) {
        ReadResponses();
        constexpr size_t initialWindow = 65'535;
        return initialWindow + _windowUpdates[stream];
    }

    static sockaddr_in SocketAddress(const char* ip, int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(port));
        inet_pton(AF_INET, ip, &address.sin_addr);
        return address;
    }

    static std::string Frame(Type type, int flags, uint32_t stream, std::string_view content) {
        std::string frame;
        const uint32_t size = uint32_t(content.size());
        for (const uint32_t byte : {size >> 16, size >> 8, size, uint32_t(type), uint32_t(flags),
                 stream >> 24, stream >> 16, stream >> 8, stream})
            frame += char(byte);
        return frame.append(content);
    }
    static std::string Header(std::string_view name, std::string_view value) {
        return '\0' + WithLength(name) + WithLength(value);
    }
    // Returns the headers with which each gRPC call begins.
    static std::string CallHeaders(std::string_view path, std::string_view token) {
        // Entries of HPACK's static table: two whole headers, and the names of two others.
        constexpr char post = char(0x83), https = char(0x87), pathName = 4, authorityName = 1;
        return std::string{post, https, pathName} + WithLength(path) + authorityName + WithLength("here") +
               Header("te", "trailers") + Header("content-type", "application/grpc") + Header("token", token);
    }
    // Returns a gRPC message. Its header states the size of the content, unless `statedSize` is given.
    static std::string Message(std::string_view content, size_t statedSize = 0, bool isCompressed = false) {
        const size_t size = statedSize ? statedSize : content.size();
        return std::string{
            char(isCompressed), char(size >> 24), char(size >> 16), char(size >> 8), char(size)}
            .append(content);
    }

private:
    // Returns the text in HPACK's encoding, with its length in front.
    static std::string WithLength(std::string_view text) {
        if (text.size() >= 127) throw std::invalid_argument("too long for a length of one byte");
        return char(text.size()) + std::string(text);
    }
    void ReadResponses() {
        char bytes[16'384];
        while (_isOpen && _readsResponses) {
            const int size = SSL_read(_tls, bytes, sizeof bytes);
            if (size > 0) {
                _received.append(bytes, size_t(size));
                ParseFrames();
                continue;
            }
            _isOpen = SSL_get_error(_tls, size) == SSL_ERROR_WANT_READ;
            return;
        }
    }

    // Adds up the window updates of all complete frames, and removes these frames from _received.
    void ParseFrames() {
        constexpr size_t headerSize = 9, typeOffset = 3, streamOffset = 5;
        const auto number = [this](size_t offset, size_t size) {
            size_t value = 0;
            for (const char byte : _received.substr(offset, size)) value = value << 8 | uint8_t(byte);
            return value;
        };
        while (_received.size() >= headerSize && _received.size() >= headerSize + number(0, 3)) {
            if (number(typeOffset, 1) == WindowUpdate)
                _windowUpdates[uint32_t(number(streamOffset, 4))] += number(headerSize, 4);
            _received.erase(0, headerSize + number(0, 3));
        }
    }

    // Waits up to a second until the socket accepts data, or one of the other events occurs.
    bool WaitUntilWritable(short otherEvents = 0) const {
        pollfd writable{_socket, short(POLLOUT | otherEvents), 0};
        return poll(&writable, 1, 1000) > 0;
    }

    const bool _readsResponses;
    const int _socket;
    SSL* _tls;
    bool _isOpen = false;
    std::string _received;
    std::map<uint32_t, size_t> _windowUpdates;  // the sums of the updates, by stream
};

}  // namespace Orvanta
