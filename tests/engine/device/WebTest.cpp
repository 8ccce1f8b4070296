#include "engine/device/Web.h"
#include "engine/object/Str.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/Scratch.h"
#include "tests/engine/TestServer.h"
#include <atomic>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

namespace {
std::atomic<bool> s_nameServerIsBack = false;
}

/// Stands before the system's own: the name "slow.test" is not found before the name server is back.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    if (name == std::string_view("slow.test")) {
        s_nameServerIsBack.wait(false);
        return EAI_AGAIN;
    }
    static const auto original = reinterpret_cast<decltype(&getaddrinfo)>(::dlsym(RTLD_NEXT, "getaddrinfo"));
    return original(name, service, hints, found);
}

namespace {
std::string Page(std::string_view status, std::string_view body, std::string_view more = "") {
    return Str("HTTP/1.1 ", status, "\r\nContent-Length: ", body.size(), "\r\nConnection: close\r\n", more, "\r\n",
               body);
}

/// What stands behind the head of a request, with its first line in front.
std::string Echo(const std::string& request) {
    return Page("200 OK",
                request.substr(0, request.find(" HTTP")) + "|" + request.substr(request.find("\r\n\r\n") + 4));
}

void Finish(const WebRequest& request) {
    while (!request.IsDone()) Web::Poll(1);
}
}

TEST(Web, TellsSuccessFromFailure) {
    const std::string big(3'000'000, 'x');
    TestServer server([&](const std::string& request) -> std::string {
        const std::string path = request.substr(4, request.find(' ', 4) - 4);
        if (request.find("\r\nUser-Agent: ") == request.npos) return Page("403 Forbidden", "");
        if (path == "/fine") return Page("200 OK", big);
        if (path == "/moved") return Page("302 Found", "", "Location: /fine\r\n");
        if (path == "/out") return Page("302 Found", "", "Location: file:///etc/hostname\r\n");
        if (path == "/long") return Page("200 OK", big + "x");
        if (path == "/endless") return Page("404 Not Found", big + big);
        if (path == "/none") return Page("404 Not Found", "an error page");
        if (path == "/gzip")
            return Page("200 OK", {"\x1f\x8b\b\0\0\0\0\0\2\3\xcb\xcd\xcf\xcf\3\0\xe8G\xec\xe3\4\0\0\0", 24},
                        "content-encoding: gzip\r\n");
        if (path == "/deflate")
            return Page("200 OK", {"x\x9c\xcb\xcd\xcf\xcf\3\0\4Q\1\xba", 12}, "CONTENT-ENCODING:deflate\r\n");
        if (path == "/pieces")
            return "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n2\r\nmo\r\n2\r\non\r\n0\r\n\r\n";
        if (path == "/short") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
        return "";
    });
    struct Case {
        WebAsk ask;
        std::string body, error; // the error's beginning
    };
    const Case cases[] = {
        {{.address = server.Address("/fine")}, big, ""},
        {{.address = server.Address("/moved")}, big, ""},
        {{.address = server.Address("/gzip")}, "moon", ""},
        {{.address = server.Address("/deflate")}, "moon", ""},
        {{.address = server.Address("/pieces")}, "moon", ""},
        {{.address = server.Address("/none")}, "an error page", "the server answered with status 404"},
        {{.address = server.Address("/short")}, "half", "transfer closed with 96 bytes remaining"},
        {{.address = server.Address("/silent"), .stallLimit = 0.05f}, "", "nothing came for 0.05 seconds"},
        {{.address = server.Address("/silent"), .limit = 0.05f}, "", "Operation timed out"},
        {{.address = server.Address("/out")}, "", "Protocol \"file\" not supported"},
        {{.address = "file:///etc/hostname"}, "", "Protocol \"file\" not supported"},
        {{.address = "http://127.0.0.1:1/"}, "", "Failed to connect"},
        {{.address = "http://127.0.0.1.test/"}, "", "Protocol \"http\" not supported"}, // beyond this machine
        {{.address = "127.0.0.1@192.0.2.1"}, "", "Protocol \"http\" not supported"},
        {{.address = ""}, "", "URL using bad/illegal format"},
        {{.address = server.Address("/"), .uploadPath = "/none/such"}, "", "cannot read /none/such"},
    };
    const Scratch scratch;
    for (const Case& c : cases) {
        int told = 0;
        const std::shared_ptr<WebRequest> request = Web::Send(c.ask, big.size());
        request->done.Add([&](WebRequest&) { ++told; });
        EXPECT_FALSE(request->IsDone());
        Finish(*request);
        Web::Poll();
        EXPECT_EQ(told, 1);
        EXPECT_EQ(request->Body(), c.body) << c.ask.address;
        EXPECT_EQ(request->Error().substr(0, c.error.size()), c.error) << c.ask.address;
        EXPECT_EQ(request->Error().empty(), c.error.empty()) << request->Error();

        WebAsk save = c.ask; // the same into a file: it is there whole, or not at all
        save.savePath = scratch / "bundle";
        const std::shared_ptr<WebRequest> saved = Web::Send(save, big.size());
        Finish(*saved);
        EXPECT_EQ(Files::Read(save.savePath), c.error.empty() ? std::optional(c.body) : std::nullopt);
        Files::Delete(save.savePath);
    }
    EXPECT_TRUE(Files::List(scratch / "").empty());

    for (const auto& [path, error] :
         {std::pair("/long", "the answer is too long"), {"/endless", "the server answered with status 404"}}) {
        const std::shared_ptr<WebRequest> request = Web::Get(server.Address(path), big.size());
        Finish(*request);
        EXPECT_EQ(request->Error(), error);
        EXPECT_LE(request->Body().size(), big.size());
    }
}

TEST(Web, SendsFormsBodiesAndFiles) {
    TestServer server(Echo);
    const Scratch scratch;
    Files::Write(scratch / "run.txt", "log text");
    const std::pair<WebAsk, std::string> cases[] = {
        {{.form = {{{"b", "1 & 2"}, {"a", "区=x"}}}}, "POST /|b=1%20%26%202&a=%E5%8C%BA%3Dx"},
        {{.form = std::vector<std::pair<std::string, std::string>>{}}, "POST /|"},
        {{.body = "{\"id\":1}", .contentType = "application/json"}, "POST /|{\"id\":1}"},
        {{.body = "bytes"}, "POST /|bytes"},
        {{}, "GET /|"},
        {{.uploadPath = scratch / "run.txt"}, "filename=\"run.txt\"\r\nContent-Type: text/plain\r\n\r\nlog text\r\n"},
    };
    for (const auto& [what, expected] : cases) {
        WebAsk ask = what;
        ask.address = server.Address("/");
        const std::shared_ptr<WebRequest> request = Web::Send(ask, 1000);
        Finish(*request);
        EXPECT_EQ(request->Error(), "");
        EXPECT_NE(request->Body().find(expected), std::string::npos) << request->Body();
    }
}

TEST(Web, RunsSeveralAtOnceAndForgetsTheCancelled) {
    std::atomic<int> waiting = 0;
    TestServer server([&](const std::string& request) {
        ++waiting;
        while (waiting < 5) std::this_thread::yield(); // nobody is answered before all have asked
        return Echo(request);
    });
    std::vector<std::shared_ptr<WebRequest>> requests;
    std::vector<std::string> told;
    for (int i = 0; i < 5; ++i) {
        requests.push_back(Web::Get(server.Address(Str("/", i)), 1000));
        requests.back()->done.Add([&](WebRequest& request) {
            told.push_back(request.Body());
            requests[4].reset(); // also when it has just arrived
        });
    }
    while (waiting < 5) Web::Poll(1);
    for (int i = 0; i < 4; ++i) Finish(*requests[i]);
    Web::Poll();
    EXPECT_LE(told.size(), 5u);
    EXPECT_GE(told.size(), 4u);
}

TEST(Web, DoesNotStandStillWhileANameIsLookedUp) {
    const std::shared_ptr<WebRequest> request =
        Web::Send({.address = "https://slow.test/", .connectLimit = 0.02f}, 1000);
    std::shared_ptr<WebRequest> cancelled = Web::Get("https://slow.test/", 1000);
    Web::Poll();
    cancelled.reset();
    Finish(*request);
    EXPECT_NE(request->Error().find("time"), std::string::npos) << request->Error(); // it says so in two ways
    s_nameServerIsBack = true;
    s_nameServerIsBack.notify_all();
}

TEST_F(EngineTest, ARoutineWaitsForAnAnswerWhileFramesGoOn) {
    struct Reader : Component {
        std::string text;
        Routine Fetch(std::string address) {
            const auto answer = co_await Web::Get(address, 1000);
            text = answer->Body() + answer->Error();
        }
    };
    Web::ReplaceNetwork([](const WebAsk& ask) -> std::string {
        if (ask.address == "https://gone") throw std::runtime_error("no such host");
        return "news from " + ask.address;
    });
    for (const auto& [address, text] :
         {std::pair{"https://here", "news from https://here"}, {"https://gone", "no such host"}}) {
        Reader& reader = Scenode::Create("reader").Add<Reader>();
        reader.StartRoutine(reader.Fetch(address));
        EXPECT_EQ(reader.text, "");
        Engine::Step(0.1f);
        EXPECT_EQ(reader.text, text);
    }
    Web::ReplaceNetwork({});
}
