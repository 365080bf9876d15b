// Requests over HTTP. They run between frames; each answers once, never inside the call that made it.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Http {

struct Reply {
    int status = 0;                                // 0 when no server answered or the reply broke a limit
    std::string text;
    bool ok() const { return status == 200; }
};
using Request = int64_t;                           // never used again

// Characters that no address may hold are encoded on the way; "%" stays as it is.
Request get(std::string_view url, std::function<void(const Reply&)> done);

// Puts the file into the writable folder. With a digest (MD5 or SHA-256, in hex) nothing else is taken; without one, any but
// an empty file or a web page.
Request download(std::string_view url, std::string_view path, std::string_view digest, std::function<void(bool ok)> done);
size_t received(Request request);                  // bytes that have come so far

void cancel(Request request);                      // it will not answer; fine for one that has ended
void poll();                                       // each frame

// While one of these lives no request leaves the program: it keeps the addresses and plays the answers.
class Fake {
public:
    Fake();
    ~Fake();
    Fake(const Fake&) = delete;
    void answer(std::string part, int status, std::string text = "");   // for addresses with this part; the last one that fits
    Reply play(const std::string& url);

    std::vector<std::string> asked;
    bool silent = false;                           // nothing is answered yet

private:
    struct Answer { std::string part; Reply reply; };
    std::vector<Answer> answers_;
    Fake* before_;
};

}  // namespace Http
