#include "engine/device/Web.h"
#include "engine/device/Files.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include <arpa/inet.h>
#include <chrono>
#include <cmath>
#include <curl/curl.h>
#include <stdexcept>

namespace {
struct State {
    State() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        Engine::Input.Add([] { Web::Poll(); });
    }
    CURLM* multi;
    std::vector<std::weak_ptr<WebRequest>> running;
    std::function<std::string(const WebAsk&)> answer;
};

/// On the way to any other machine, an attacker may read the request and answer in the server's place.
bool IsOnThisMachine(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    char* host = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), CURLU_GUESS_SCHEME) != CURLUE_OK ||
        curl_url_get(url.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK)
        return false;
    const std::string name = host;
    curl_free(host);
    in_addr bytes;
    return name == "localhost" || name == "[::1]" ||
           (name.starts_with("127.") && ::inet_pton(AF_INET, name.c_str(), &bytes) == 1);
}

State& Shared() {
    static State* state = new State; // never freed, because requests may be released while the program ends
    return *state;
}
}

/// The network's side of a request.
struct Transfer {
    Transfer(WebRequest& request, WebAsk wanted, size_t mostBytes)
        : request(request), ask(std::move(wanted)), room(mostBytes) {}
    ~Transfer() {
        if (curl) curl_multi_remove_handle(Shared().multi, curl);
        curl_easy_cleanup(curl);
        curl_mime_free(upload);
        curl_slist_free_all(headers);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    void Start();
    void FillBody();
    bool Receive(std::string_view bytes) noexcept;
    void Watch();
    void Complete();
    bool IsOver() const { return !curl || result || !failure.empty(); }

    template<class T> void Set(CURLoption option, T value) {
        if (const CURLcode code = curl_easy_setopt(curl, option, value); code != CURLE_OK)
            throw std::runtime_error(curl_easy_strerror(code));
    }
    template<class T> T Get(CURLINFO what) const {
        T value{};
        curl_easy_getinfo(curl, what, &value);
        return value;
    }

    WebRequest& request;
    WebAsk ask;
    CURL* curl = nullptr; // none when the request failed before it began, or when a test answers
    curl_mime* upload = nullptr;
    curl_slist* headers = nullptr;
    size_t room; // bytes that may still come
    std::unique_ptr<FileWriter> file;
    std::optional<CURLcode> result;
    std::string failure;
    using Time = std::chrono::steady_clock::time_point;
    Time lastNews = std::chrono::steady_clock::now();
    curl_off_t moved = 0;
    char errorText[CURL_ERROR_SIZE] = "";
};

void Transfer::Start() {
    curl = curl_easy_init();
    Set(CURLOPT_URL, ask.address.c_str());
    const char* const protocols = ask.isPublic || IsOnThisMachine(ask.address) ? "https,http" : "https";
    Set(CURLOPT_PROTOCOLS_STR, protocols);
    Set(CURLOPT_REDIR_PROTOCOLS_STR, protocols);
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_USERAGENT, curl_version()); // some servers refuse requests without one
    Set(CURLOPT_ACCEPT_ENCODING, "");       // packed in any way that libcurl can undo
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L); // otherwise cancelling a request waits until its host's name has been looked up
    Set(CURLOPT_CONNECTTIMEOUT_MS, std::lround(ask.connectLimit * 1000));
    Set(CURLOPT_TIMEOUT_MS, std::lround(ask.limit * 1000));
    Set(CURLOPT_ERRORBUFFER, errorText);
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_WRITEDATA, this);
    Set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t size, size_t count, void* self) -> size_t {
            return static_cast<Transfer*>(self)->Receive({bytes, size * count}) ? size * count : 0;
        });
    FillBody();
    if (ask.replaces) Set(CURLOPT_CUSTOMREQUEST, "PUT");
    if (!ask.signing.empty()) {
        Set(CURLOPT_AWS_SIGV4, ask.signing.c_str());
        Set(CURLOPT_USERPWD, ask.accessKey.c_str());
    }
    curl_multi_add_handle(Shared().multi, curl);
}

void Transfer::FillBody() {
    if (!ask.uploadPath.empty()) {
        upload = curl_mime_init(curl);
        curl_mimepart* part = curl_mime_addpart(upload);
        curl_mime_name(part, "file");
        curl_mime_type(part, "text/plain");
        if (curl_mime_filedata(part, ask.uploadPath.c_str()) != CURLE_OK)
            throw std::runtime_error(Str("cannot read ", ask.uploadPath));
        Set(CURLOPT_MIMEPOST, upload);
    } else if (ask.form || !ask.body.empty() || !ask.contentType.empty()) {
        if (ask.form) {
            ask.contentType = "application/x-www-form-urlencoded";
            ask.body = Joined(*ask.form, "&", [](const auto& field) {
                return Str(UrlEncode(field.first), "=", UrlEncode(field.second));
            });
        }
        if (ask.contentType.empty()) ask.contentType = "application/octet-stream";
        headers = curl_slist_append(headers, Str("Content-Type: ", ask.contentType).c_str());
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(ask.body.size()));
        Set(CURLOPT_POSTFIELDS, ask.body.c_str());
    }
    // Otherwise curl waits for a consent that simple servers never send.
    headers = curl_slist_append(headers, "Expect:");
    Set(CURLOPT_HTTPHEADER, headers);
}

/// An error page is kept in memory, and never written to the file that is meant for the answer.
bool Transfer::Receive(std::string_view bytes) noexcept {
    try {
        if (bytes.size() > room) throw std::runtime_error("the answer is too long");
        room -= bytes.size();
        if (!ask.savePath.empty() && !(curl && Get<long>(CURLINFO_RESPONSE_CODE) >= 400)) {
            if (!file) file = std::make_unique<FileWriter>(ask.savePath);
            file->Write(bytes);
        } else {
            request.m_body += bytes;
        }
        return true;
    } catch (const std::exception& problem) {
        failure = problem.what();
        return false;
    }
}

void Transfer::Watch() {
    if (IsOver()) return;
    const auto up = Get<curl_off_t>(CURLINFO_SIZE_UPLOAD_T), down = Get<curl_off_t>(CURLINFO_SIZE_DOWNLOAD_T);
    const auto all = Get<curl_off_t>(upload ? CURLINFO_CONTENT_LENGTH_UPLOAD_T : CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
    if (all > 0) request.m_progress = std::min(1.f, static_cast<float>(upload ? up : down) / static_cast<float>(all));

    const Time now = std::chrono::steady_clock::now();
    if (std::exchange(moved, up + down) != up + down)
        lastNews = now;
    else if (ask.stallLimit > 0 && now - lastNews > std::chrono::duration<float>(ask.stallLimit))
        failure = Str("nothing came for ", ask.stallLimit, " seconds");
}

void Transfer::Complete() {
    if (curl) {
        request.m_status = static_cast<int>(Get<long>(CURLINFO_RESPONSE_CODE));
        request.m_address = Get<const char*>(CURLINFO_EFFECTIVE_URL);
    } else if (failure.empty()) {
        Receive(Shared().answer(ask));
        request.m_status = 200;
    }
    if (request.m_status >= 400) throw std::runtime_error(Str("the server answered with status ", request.m_status));
    if (!failure.empty()) throw std::runtime_error(failure);
    if (result.value_or(CURLE_OK) != CURLE_OK)
        throw std::runtime_error(*errorText ? errorText : curl_easy_strerror(*result));
    if (ask.savePath.empty()) return;
    if (!file) file = std::make_unique<FileWriter>(ask.savePath);
    file->Finish();
}

WebRequest::WebRequest() = default;
WebRequest::~WebRequest() = default;

void WebRequest::Finish() {
    try {
        m_transfer->Complete();
        m_progress = 1;
    } catch (const std::exception& failure) {
        m_error = failure.what();
    }
    m_transfer.reset();
    m_done = true;
    Guard(m_address, [&] { done(*this); });
}

std::shared_ptr<WebRequest> Web::Send(WebAsk ask, size_t mostBytes) {
    State& state = Shared();
    auto request = std::make_shared<WebRequest>();
    request->m_address = ask.address;
    request->m_transfer = std::make_unique<Transfer>(*request, std::move(ask), mostBytes);
    try {
        if (!state.answer) request->m_transfer->Start();
    } catch (const std::exception& failure) { // reported later like any other failure, when the caller can listen
        request->m_transfer->failure = failure.what();
    }
    state.running.push_back(request);
    return request;
}

void Web::Poll(float patience) {
    State& state = Shared();
    if (state.running.empty()) return;
    if (patience > 0) curl_multi_wait(state.multi, nullptr, 0, static_cast<int>(patience * 1000), nullptr);
    int left = 0;
    curl_multi_perform(state.multi, &left);
    while (const CURLMsg* message = curl_multi_info_read(state.multi, &left)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->result = message->data.result;
    }

    std::vector<std::weak_ptr<WebRequest>> finished; // a handler may cancel another request
    std::erase_if(state.running, [&](const std::weak_ptr<WebRequest>& entry) {
        const std::shared_ptr<WebRequest> request = entry.lock();
        if (!request) return true;
        request->m_transfer->Watch();
        if (!request->m_transfer->IsOver()) return false;
        finished.push_back(entry);
        return true;
    });
    for (const std::weak_ptr<WebRequest>& entry : finished)
        if (const std::shared_ptr<WebRequest> request = entry.lock()) request->Finish();
}

void Web::ReplaceNetwork(std::function<std::string(const WebAsk&)> answer) { Shared().answer = std::move(answer); }

std::string UrlEncode(std::string_view text) {
    if (text.empty()) return ""; // libcurl would look for the text's end by itself
    const std::unique_ptr<char, decltype(&curl_free)> encoded(
        curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
    return encoded.get();
}
