#include "engine/net/Http.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"

#include <curl/curl.h>

#include <map>
#include <mutex>
#include <thread>

namespace Orvanne {

namespace {

constexpr size_t largestAnswer = size_t{1} << 28;

std::string& Trusted()
{
    static ProcessState<std::string> file;
    return *file;
}

/// One request on its way.
class Exchange
{
public:
    explicit Exchange(HttpRequest request) : _request(std::move(request)), _curl(curl_easy_init())
    {
        for (const std::string& header : _request.headers) {
            _headers = curl_slist_append(_headers, header.c_str());
        }
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_URL, _request.url.c_str());
        // Addresses come with downloaded files too: nothing else than pages is opened.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_NOSIGNAL, 1L);
        if (!Trusted().empty()) {
            Set(CURLOPT_CAINFO, Trusted().c_str()); // beside the system's folder
        }
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(_request.timeout * 1000.0f));
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(_request.longestSilence));
        Set(CURLOPT_ERRORBUFFER, _error);
        Set(CURLOPT_WRITEFUNCTION, &Exchange::Take);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_XFERINFOFUNCTION, &Exchange::Report);
        Set(CURLOPT_XFERINFODATA, this);
        Set(CURLOPT_NOPROGRESS, 0L);
        if (_request.method != "GET") {
            Set(CURLOPT_CUSTOMREQUEST, _request.method.c_str());
            Set(CURLOPT_POSTFIELDS, reinterpret_cast<const char*>(_request.body.data()));
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_request.body.size()));
            _headers = curl_slist_append(_headers, "Expect:"); // no waiting for a go-ahead before a large body
        }
        Set(CURLOPT_HTTPHEADER, _headers);
    }
    Exchange(const Exchange&) = delete;
    Exchange& operator=(const Exchange&) = delete;
    ~Exchange()
    {
        curl_easy_cleanup(_curl);
        curl_slist_free_all(_headers);
    }

    CURL* Handle() const { return _curl; }
    Task<HttpAnswer> Answer() const { return _source.Task(); }
    const CancellationToken& Canceled() const { return _request.canceled; }

    void End(CURLcode result)
    {
        if (result == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
            _answer.status = static_cast<int>(status);
        } else {
            _answer.body.clear();
        }
        if (!_answer.IsFine()) {
            _answer.error = result == CURLE_OK ? "HTTP " + std::to_string(_answer.status)
                                               : (*_error ? _error : curl_easy_strerror(result));
        }
        _source.TrySetResult(std::move(_answer));
    }

private:
    template <class Value>
    void Set(CURLoption option, Value value)
    {
        curl_easy_setopt(_curl, option, value);
    }
    static size_t Take(const char* data, size_t, size_t count, Exchange* self)
    {
        Bytes& body = self->_answer.body;
        if (body.size() + count > largestAnswer) {
            return 0; // ends it
        }
        body.insert(body.end(), data, data + count);
        return count;
    }
    static int Report(Exchange* self, curl_off_t toGet, curl_off_t got, curl_off_t toSend, curl_off_t sent)
    {
        if (self->_request.progress && std::max(toGet, toSend) > 0) {
            auto [whole, done] = toGet > toSend ? std::pair(toGet, got) : std::pair(toSend, sent);
            self->_request.progress(static_cast<float>(done) / static_cast<float>(whole));
        }
        return 0;
    }

    HttpRequest _request;
    HttpAnswer _answer;
    TaskSource<HttpAnswer> _source;
    CURL* _curl;
    curl_slist* _headers = nullptr;
    char _error[CURL_ERROR_SIZE] = {};
};

/// The thread on which all exchanges run.
class Network
{
public:
    Network()
    {
        MainThreadDispatcher::IsInitialized(); // it outlives this: what ends last is still handed over
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::jthread([this](std::stop_token stop) { Run(stop); });
    }
    ~Network()
    {
        _thread.request_stop();
        Wake();
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    Task<HttpAnswer> Add(HttpRequest request)
    {
        auto exchange = std::make_unique<Exchange>(std::move(request));
        Task<HttpAnswer> answer = exchange->Answer();
        {
            std::lock_guard lock(_lock);
            _added.push_back(std::move(exchange));
        }
        Wake();
        return answer;
    }
    void Wake() { curl_multi_wakeup(_multi); }

private:
    void Run(std::stop_token stop)
    {
        std::vector<std::unique_ptr<Exchange>> running;
        auto end = [&](auto exchange) {
            curl_multi_remove_handle(_multi, (*exchange)->Handle());
            std::unique_ptr<Exchange> ended = std::move(*exchange);
            running.erase(exchange);
            return ended;
        };
        while (!stop.stop_requested()) {
            {
                std::lock_guard lock(_lock);
                for (auto& exchange : _added) {
                    curl_multi_add_handle(_multi, exchange->Handle());
                    running.push_back(std::move(exchange));
                }
                _added.clear();
            }
            int count = 0;
            curl_multi_perform(_multi, &count);
            while (CURLMsg* message = curl_multi_info_read(_multi, &count)) {
                auto exchange = std::find_if(running.begin(), running.end(),
                                             [&](auto& one) { return one->Handle() == message->easy_handle; });
                CURLcode result = message->data.result;
                end(exchange)->End(result);
            }
            for (size_t i = running.size(); i-- > 0;) {
                if (running[i]->Canceled().stop_requested()) {
                    end(running.begin() + static_cast<std::ptrdiff_t>(i)); // its task is canceled with it
                }
            }
            curl_multi_poll(_multi, nullptr, 0, 60'000, nullptr);
        }
        while (!running.empty()) {
            end(running.begin());
        }
    }

    CURLM* _multi;
    std::mutex _lock;
    std::vector<std::unique_ptr<Exchange>> _added;
    std::jthread _thread;
};

Network& TheNetwork()
{
    static Network network;
    return network;
}

std::map<std::string, Http::Responder, std::greater<>>& Routes()
{
    static ProcessState<std::map<std::string, Http::Responder, std::greater<>>> routes;
    return *routes;
}

/// Cancels it too when nobody moves data meanwhile.
Task<HttpAnswer> SendOverNetwork(HttpRequest request)
{
    CancellationToken canceled = request.canceled;
    Task<HttpAnswer> answer = TheNetwork().Add(std::move(request));
    if (canceled.stop_possible()) {
        auto wake = std::make_shared<std::stop_callback<void (*)()>>(canceled, [] { TheNetwork().Wake(); });
        answer.Then([wake] {});
    }
    return answer;
}

} // namespace

Task<HttpAnswer> Http::Send(HttpRequest request)
{
    for (size_t at; (at = request.url.find(' ')) != std::string::npos;) { // old file names have them
        request.url.replace(at, 1, "%20");
    }
    for (const auto& [start, responder] : Routes()) { // the longest start of several first
        if (request.url.starts_with(start)) {
            return responder(request);
        }
    }
    return SendOverNetwork(std::move(request));
}

void Http::Trust(std::string certificates)
{
    Trusted() = std::move(certificates);
}

void Http::Route(std::string start, Responder responder)
{
    Routes()[std::move(start)] = std::move(responder);
}

std::string Http::Escape(std::string_view text, bool areSlashesKept)
{
    std::string escaped;
    for (char c : text) {
        bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                       std::string_view("-_.~").find(c) != std::string_view::npos || (c == '/' && areSlashesKept);
        if (isPlain) {
            escaped += c;
        } else {
            auto byte = static_cast<unsigned char>(c);
            escaped += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
        }
    }
    return escaped;
}

std::string Http::Unescape(std::string_view text)
{
    auto digit = [](char c) {
        return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
    };
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size() && digit(text[i + 1]) >= 0 && digit(text[i + 2]) >= 0) {
            plain += static_cast<char>(digit(text[i + 1]) * 16 + digit(text[i + 2]));
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

} // namespace Orvanne
