#pragma once
#include "engine/object/Signal.h"
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// What to fetch, and how long it may take. With a body, a form or an upload it is a POST, else a GET.
struct WebAsk {
    std::string address;   // https; on this machine also http
    bool isPublic = false; // http is enough: nothing in it is secret, and the answer isn't trusted

    std::string body, contentType;
    std::optional<std::vector<std::pair<std::string, std::string>>> form; // URL-encoded, in this order
    std::string uploadPath; // sends this file as a multipart form, in its field "file"

    bool replaces = false; // the body takes the place of what lies at the address: a PUT
    // For storage services that want signed requests: "id:secret", and the scheme as libcurl names it.
    std::string accessKey, signing;

    std::string savePath; // the answer goes there instead of into memory

    // In seconds; 0 means no limit.
    float connectLimit = 10; // until the other side answers the call
    float stallLimit = 30;   // without a single byte
    float limit = 0;         // for the whole request
};

/// A request on its way, and then its answer. Letting go of it cancels it.
class WebRequest : public Tracked {
public:
    WebRequest();
    ~WebRequest() override;
    bool IsDone() const { return m_done; }
    float Progress() const { return m_progress; } // 0 to 1
    /// Empty when all went well. An answer with a status of 400 and above is an error, and so is one that breaks off.
    const std::string& Error() const { return m_error; }
    /// What came, unpacked, also beside an error. Empty for an answer that was saved to a file.
    const std::string& Body() const { return m_body; }
    int Status() const { return m_status; }
    /// Where the answer came from in the end.
    const std::string& Address() const { return m_address; }

    /// Told once, from within `Web::Poll`.
    Signal<WebRequest&> done;

private:
    friend class Web;
    friend struct Transfer;
    void Finish();
    std::unique_ptr<struct Transfer> m_transfer; // while it is on its way
    bool m_done = false;
    float m_progress = 0;
    int m_status = 0;
    std::string m_error, m_body, m_address;
};

/// Requests to web servers. All run at once, beside the game, on the main thread.
///
/// The caller says how many bytes a sensible answer has at most: some thousands for a word, some millions for a picture
/// or a list. A longer one is an error, and is not read to its end.
class Web {
public:
    static std::shared_ptr<WebRequest> Send(WebAsk ask, size_t mostBytes);
    static std::shared_ptr<WebRequest> Get(std::string address, size_t mostBytes) {
        return Send({.address = std::move(address)}, mostBytes);
    }

    /// Continues all requests and raises `done` for those that have ended; every frame begins with it. It waits at most
    /// so many seconds for something to happen.
    static void Poll(float patience = 0);

    /// Replaces the network by a function, for tests. It returns the answer's body, or an error by throwing. None
    /// brings back the network.
    static void ReplaceNetwork(std::function<std::string(const WebAsk&)> answer);
};

/// The text as it may stand inside an address.
std::string UrlEncode(std::string_view text);
