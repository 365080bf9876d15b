/*
 * Runs HTTP requests through libcurl's multi interface without threads of its own. get() and
 * download() put a Transfer into a table and return its number; texts are handed to curl at once,
 * downloads wait for a free place. Data moves only in poll(), which must be called again and
 * again: it lets curl work, collects what has ended, takes each out of the table and calls its
 * callback. While a Fake exists, new requests are only noted down and get its prepared answers.
 */
#include "engine/http.h"

#include <curl/curl.h>

#include <algorithm>
#include <map>
#include <memory>

#include "core/report.h"
#include "engine/codes.h"
#include "engine/files.h"

namespace {

// The limit also tells downloads from texts in isDownload(), so the two values must differ.
constexpr size_t kMaxText = 16u << 20, kMaxFile = 256u << 20;
constexpr int kDownloadsAtOnce = 6;
constexpr long kMaxRedirects = 5;
constexpr long kConnectSeconds = 10, kTextSeconds = 30, kStallSeconds = 30;

// curl keeps a pointer to this object for receive(), so it must not move while it has a handle;
// the table holds it by unique_ptr.
struct Transfer {
    std::string url;
    size_t limit;
    std::function<void(Http::Reply&)> done;
    Http::Reply reply;
    CURL* handle = nullptr;                        // none while it waits for its turn, or while answers are played
    bool isDownload() const { return limit == kMaxFile; }
    ~Transfer();
};

struct State {
    // Numbers only rise and the map is sorted by them, so waiting downloads begin in the order
    // they were asked for.
    std::map<Http::Request, std::unique_ptr<Transfer>> transfers;
    Http::Request last = 0;
    CURLM* multi = nullptr;
    Http::Fake* fake = nullptr;
};
State state;

Transfer::~Transfer() {
    if (!handle) return;
    // A handle must leave the multi handle before it is cleaned up. This also breaks off a
    // transfer that is still running.
    curl_multi_remove_handle(state.multi, handle);
    curl_easy_cleanup(handle);
}

// Queries may hold tokens and accounts, so they never reach a log.
std::string forLog(const std::string& url) { return url.substr(0, url.find('?')); }

// "%" is left as it is, so what is escaped already is not escaped twice: "a b%20c" becomes
// "a%20b%20c".
std::string encodeForbidden(std::string_view url) {
    std::string text;
    for (char c : url) {
        bool forbidden = static_cast<unsigned char>(c) <= 0x20 || static_cast<unsigned char>(c) >= 0x7f ||
                         std::string_view("\"#<>\\^`{|}").find(c) != std::string_view::npos;
        if (forbidden) text += percentEncode({&c, 1});
        else text += c;
    }
    return text;
}

size_t receive(char* bytes, size_t, size_t count, void* user) {
    auto& transfer = *static_cast<Transfer*>(user);
    std::string& text = transfer.reply.text;
    // Taking fewer bytes than offered makes curl end the transfer with an error, which finish()
    // turns into status 0.
    if (text.size() + count > transfer.limit) return 0;
    text.append(bytes, count);
    return count;
}

void begin(Transfer& transfer) {
    if (!state.multi) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        state.multi = curl_multi_init();
    }
    CURL* handle = transfer.handle = curl_easy_init();
    bool secure = transfer.url.starts_with("https:");
    curl_easy_setopt(handle, CURLOPT_URL, transfer.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // A request that began with https may not be redirected to plain http.
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
    curl_easy_setopt(handle, CURLOPT_DEFAULT_PROTOCOL, "file");   // so an address without a scheme is refused
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, kMaxRedirects);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    // A large download may take as long as it needs; it ends only when less than a byte a second
    // arrives for 30 seconds.
    if (!transfer.isDownload()) curl_easy_setopt(handle, CURLOPT_TIMEOUT, kTextSeconds);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, kStallSeconds);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    curl_multi_add_handle(state.multi, handle);
}

Http::Request start(std::string_view url, size_t limit, std::function<void(Http::Reply&)> done) {
    // A Fake gets to see the address exactly as the caller wrote it.
    auto transfer = std::make_unique<Transfer>(Transfer{state.fake ? std::string(url) : encodeForbidden(url), limit, std::move(done)});
    if (state.fake) state.fake->asked.push_back(transfer->url);
    else if (!transfer->isDownload()) begin(*transfer);
    state.transfers.emplace(++state.last, std::move(transfer));
    return state.last;
}

void finish(Transfer& transfer, CURLcode result) {
    long status = 0;
    if (result == CURLE_OK) curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    else reportError("no reply from " + forLog(transfer.url) + ": " + curl_easy_strerror(result));
    transfer.reply.status = static_cast<int>(status);
    // With no status the text may be half a reply, so it is dropped. An error status such as 404
    // keeps its text.
    if (!status) transfer.reply.text.clear();
}

void beginDownloads() {
    int running = 0;
    for (auto& [request, transfer] : state.transfers) running += transfer->handle && transfer->isDownload();
    for (auto& [request, transfer] : state.transfers)
        if (!transfer->handle && running < kDownloadsAtOnce) {
            begin(*transfer);
            ++running;
        }
}

std::vector<Http::Request> finished() {
    if (!state.fake) beginDownloads();
    std::map<CURL*, CURLcode> results;
    if (state.multi) {
        int running = 0, left = 0;
        curl_multi_perform(state.multi, &running);
        while (CURLMsg* message = curl_multi_info_read(state.multi, &left))
            if (message->msg == CURLMSG_DONE) results[message->easy_handle] = message->data.result;
    }
    std::vector<Http::Request> ended;
    for (auto& [request, transfer] : state.transfers) {
        // A waiting transfer has a null handle, which is never among the results. With a silent
        // Fake it goes on waiting.
        auto result = results.find(transfer->handle);
        if (result != results.end()) finish(*transfer, result->second);
        else if (!transfer->handle && state.fake && !state.fake->silent) transfer->reply = state.fake->play(transfer->url);
        else continue;
        ended.push_back(request);
    }
    return ended;
}

// A network's login or a page about maintenance comes with a good status too.
bool isWebPage(std::string_view text) {
    constexpr size_t kMarkup = 200;
    std::string begin(text.substr(0, kMarkup));
    // Lowers ASCII letters only, whatever the locale is.
    std::ranges::transform(begin, begin.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; });
    return begin.find("<html") != std::string::npos || begin.find("<!doctype html") != std::string::npos;
}

// A service that lacks a picture may answer with JSON and a good status, too.
bool isLikely(std::string_view path, std::string_view bytes) {
    const bool isPicture = path.ends_with(".png") || path.ends_with(".jpg");
    // The test for emptiness has to stand first, since front() needs a byte.
    return !bytes.empty() && !isWebPage(bytes) && !(isPicture && (bytes.front() == '{' || bytes.front() == '['));
}

}  // namespace

namespace Http {

Request get(std::string_view url, std::function<void(const Reply&)> done) { return start(url, kMaxText, std::move(done)); }

Request download(std::string_view url, std::string_view path, std::string_view digest, std::function<void(bool)> done) {
    auto store = [url = forLog(std::string(url)), path = std::string(path), digest = std::string(digest),
                  done = std::move(done)](const Reply& reply) {
        // A digest settles the matter alone; the guess by content is only for files without one.
        bool genuine = reply.ok() && (digest.empty() ? isLikely(path, reply.text) : hasDigest(reply.text, digest));
        if (reply.ok() && !genuine) reportError("not the file that was promised: " + url);
        // Nothing is written unless the check passed, and a failed write is reported to the caller
        // as false too.
        done(genuine && Files::write(path, reply.text));
    };
    return start(url, kMaxFile, std::move(store));
}

size_t received(Request request) {
    auto transfer = state.transfers.find(request);
    return transfer == state.transfers.end() ? 0 : transfer->second->reply.text.size();
}

// The callback is not called any more. An unknown or finished number does nothing.
void cancel(Request request) { state.transfers.erase(request); }

void poll() {
    for (Request request : finished()) {
        // Taken out of the table before its callback runs, so the callback may start or cancel
        // requests, while the node keeps the transfer alive until it returns. If an earlier
        // callback cancelled this one, the node is empty and is skipped.
        auto transfer = state.transfers.extract(request);
        if (transfer) guarded("reply of " + forLog(transfer.mapped()->url), [&] { transfer.mapped()->done(transfer.mapped()->reply); });
    }
}

// Fakes can be nested; each puts the one before it back, so they must end in reverse order.
Fake::Fake() : before_(state.fake) { state.fake = this; }
Fake::~Fake() {
    // A request left without a handle would otherwise be begun as a real download at the next
    // poll().
    std::erase_if(state.transfers, [](const auto& entry) { return !entry.second->handle; });
    state.fake = before_;
}

void Fake::answer(std::string part, int status, std::string text) { answers_.push_back({std::move(part), {status, std::move(text)}}); }

Reply Fake::play(const std::string& url) {
    // Searched from the newest, so a later answer overrides an earlier one that fits the same
    // address.
    for (auto answer = answers_.rbegin(); answer != answers_.rend(); ++answer)
        if (url.find(answer->part) != std::string::npos) return answer->reply;
    return {};
}

}  // namespace Http
