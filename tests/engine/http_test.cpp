/*
 * Fetches over real sockets from a small server in the same process, then through a fake that
 * needs no network. Replies arrive only while Http::poll runs, so the helpers start a request and
 * poll until its callback has filled a local result. The server answers a fixed number of
 * connections and its destructor waits for all of them, so the number given must match the
 * requests that reach it.
 */
#include "engine/http.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <optional>
#include <thread>

#include "engine/codes.h"
#include "user_folder.h"

namespace {

// Answers one request after the other on loopback, in a thread of its own, with its first line as the text.
class EchoServer {
public:
    explicit EchoServer(int requests) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
        // The port stays 0, so the system picks a free one; getsockname then tells which, for the
        // url.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        ::bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(socket_, 8);
        ::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // The thread starts last, when the socket already listens, so an early request waits in
        // the queue instead of being refused.
        thread_ = std::thread([this, requests] {
            for (int i = 0; i < requests; ++i) answer();
        });
    }
    ~EchoServer() {
        // The join blocks until every promised request was answered, and the socket must stay open
        // until then.
        thread_.join();
        ::close(socket_);
    }
    std::string url;

private:
    void answer() {
        int client = ::accept(socket_, nullptr, nullptr);
        // One byte less is received than there is room for, so the text always ends in a zero.
        char request[2048] = {};
        ::recv(client, request, sizeof request - 1, 0);
        std::string line(request, std::string_view(request).find("\r\n"));
        std::string status = line.find("missing") == std::string::npos ? "200 OK" : "404 Not Found";
        std::string reply = "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(line.size()) + "\r\n\r\n" +
                            line;
        ::send(client, reply.data(), reply.size(), 0);
        ::close(client);
    }
    int socket_;
    std::thread thread_;
};

// Polls for up to 500 times 10 ms, about five seconds, and then gives an empty value, which the
// tests see as a failed request.
template <class T>
T wait(std::optional<T>& result) {
    for (int i = 0; i < 500 && !result; ++i) {
        Http::poll();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return result.value_or(T());
}

Http::Reply fetch(const std::string& url) {
    std::optional<Http::Reply> reply;
    Http::get(url, [&](const Http::Reply& r) { reply = r; });
    // The callback may not run inside get itself, only from a later poll.
    EXPECT_FALSE(reply);
    return wait(reply);
}

bool fetchFile(const std::string& url, const std::string& path, const std::string& digest) {
    std::optional<bool> done;
    Http::download(url, path, digest, [&](bool ok) { done = ok; });
    return wait(done);
}

}  // namespace

TEST(Http, FetchesFromAServer) {
    UserFolder user;
    // The four are /log, /missing, /a and /b; the later fetches never reach this server.
    EchoServer server(4);
    // A space and a # are escaped, but %20 stays as it is and does not become %2520. The last
    // character turns into its three UTF-8 bytes.
    Http::Reply reply = fetch(server.url + "/log?line=a b#1%20游");
    EXPECT_TRUE(reply.ok());
    EXPECT_EQ(reply.text, "GET /log?line=a%20b%231%20%E6%B8%B8 HTTP/1.1");
    EXPECT_EQ(fetch(server.url + "/missing").status, 404);

    // The server's text is the request line, so the digest of the right file is known beforehand.
    EXPECT_TRUE(fetchFile(server.url + "/a", "DownLoad/a.txt", md5Hex("GET /a HTTP/1.1")));
    EXPECT_EQ(Files::read(Files::writablePath() + "DownLoad/a.txt"), "GET /a HTTP/1.1");
    // The digest belongs to /a, so this download fails and may leave no file behind.
    EXPECT_FALSE(fetchFile(server.url + "/b?token=secret", "DownLoad/b.txt", md5Hex("GET /a HTTP/1.1")));
    EXPECT_FALSE(Files::exists(Files::writablePath() + "DownLoad/b.txt"));

    EXPECT_EQ(fetch("http://127.0.0.1:1/x?token=secret").status, 0);
    EXPECT_EQ(fetch("file:///etc/passwd").status, 0);
    EXPECT_EQ(fetch(server.url.substr(7)).status, 0) << "without a scheme";
    // These are the wrong digest and the three fetches that got no answer. What they report may
    // not show the query of a url.
    ASSERT_EQ(user.errors(), 4);
    for (const std::string& message : user.messages) EXPECT_EQ(message.find("secret"), std::string::npos);
}

TEST(Http, AFakePlaysTheNetwork) {
    Http::Fake fake;
    fake.answer("", 500);
    fake.answer("/list", 200, "{}");
    std::vector<std::string> got;
    Http::Request dropped = 0;
    Http::get("https://host/list?a=1", [&](const Http::Reply& reply) {
        got.push_back(reply.text);
        // The first callback cancels the second request before its turn in the same poll. The id
        // is assigned only after this get returns, which works because callbacks wait for the
        // poll.
        Http::cancel(dropped);
    });
    dropped = Http::get("https://host/list", [&](const Http::Reply&) { got.push_back("dropped"); });
    Http::get("https://host/other", [&](const Http::Reply& reply) { got.push_back(std::to_string(reply.status)); });
    EXPECT_TRUE(got.empty());
    Http::poll();
    EXPECT_EQ(got, (std::vector<std::string>{"{}", "500"}));
    // The cancelled request was still asked, so it counts.
    EXPECT_EQ(fake.asked.size(), 3u);
}
