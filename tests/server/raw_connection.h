#pragma once

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <string>
#include <string_view>
#include <utility>

// Connects to a server on this machine and can send it any bytes, even invalid requests.
class RawConnection {
public:
    explicit RawConnection(int port) {
        const sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
        connected_ = connect(socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
        const int yes = 1;
        setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    }
    RawConnection(RawConnection&& other) noexcept
        : socket_(std::exchange(other.socket_, -1)),
          connected_(other.connected_),
          received_(std::move(other.received_)) {}
    ~RawConnection() {
        if (socket_ >= 0) close(socket_);
    }

    // Returns false if the text couldn't be sent.
    bool Send(std::string_view text) {
        while (connected_ && !text.empty()) {
            const ssize_t sent = send(socket_, text.data(), text.size(), MSG_NOSIGNAL);
            if (sent <= 0) return false;
            text.remove_prefix(size_t(sent));
        }
        return connected_;
    }

    struct Answer {
        int status = 0;  // 0 if the server closed the connection without an answer.
        std::string header, body;
    };
    // Waits for the next answer.
    Answer Receive() {
        size_t end = 0;
        while ((end = received_.find("\r\n\r\n")) == std::string::npos)
            if (!ReceiveMore()) return {};
        Answer answer{.header = received_.substr(0, end + 4)};
        answer.status = std::atoi(answer.header.c_str() + std::string_view("HTTP/1.1 ").size());
        received_.erase(0, end + 4);
        constexpr std::string_view lengthName = "Content-Length: ";
        const size_t length = answer.header.find(lengthName) + lengthName.size();
        const size_t size = std::strtoul(answer.header.c_str() + length, nullptr, 10);
        while (received_.size() < size && ReceiveMore()) {
        }
        answer.body = received_.substr(0, size);
        received_.erase(0, size);
        return answer;
    }

    // Returns whether the server has closed the connection, and skips what it has sent.
    bool IsClosed() {
        char part[4096];
        ssize_t size = 0;
        while ((size = recv(socket_, part, sizeof part, MSG_DONTWAIT)) > 0) {
        }
        return size == 0 || errno != EAGAIN;
    }

private:
    bool ReceiveMore() {
        char part[16384];
        const ssize_t size = recv(socket_, part, sizeof part, 0);
        if (size > 0) received_.append(part, size_t(size));
        return size > 0;
    }

    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    bool connected_ = false;
    std::string received_;
};
