#include "engine/device/StackTrace.h"
#include "engine/object/Log.h"
#include "engine/object/TypeName.h"
#include <algorithm>
#include <backtrace.h>
#include <cstring>
#include <cxxabi.h>
#include <dlfcn.h>
#include <exception>
#include <execinfo.h>
#include <mutex>
#include <span>
#include <unordered_map>
#include <vector>

namespace {
using Address = void*;

/// An exception, and the calls that led to it.
struct Throw {
    const void* exception = nullptr;
    size_t count = 0;
    Address calls[32];
};
/// The latest exceptions of all threads, because a thread that waits for another's work gets the exception from there.
struct Throws {
    std::mutex lock;
    Throw latest[64];
    size_t count = 0;
};
Throws& LastThrows() {
    static Throws* const throws = new Throws; // something may be thrown while the program ends
    return *throws;
}

std::vector<Address> CallsToThrow(const std::exception_ptr& exception) {
    const void* thrown = nullptr;
    static_assert(sizeof exception == sizeof thrown);
    std::memcpy(&thrown, &exception, sizeof thrown);
    if (!thrown) return {};
    Throws& throws = LastThrows();
    const std::lock_guard guard(throws.lock);
    for (size_t age = 1; age <= std::size(throws.latest); ++age)
        if (const Throw& known = throws.latest[(throws.count - age) % std::size(throws.latest)];
            known.exception == thrown)
            return {known.calls + 1, known.calls + known.count}; // without the call that noted them
    return {};
}

/// What the file is called within the project; empty for a library's. Where the project lay is no help: an object may
/// come from the compiler's cache, and so from another clone.
std::string_view OwnFile(std::string_view file) {
    if (file.starts_with("/usr/")) return "";
    size_t start = 0;
    for (const std::string_view folder :
         {"/engine/", "/client/", "/game/", "/spare/", "/practice/", "/tools/", "/tests/"})
        if (const size_t at = file.rfind(folder); at != file.npos) start = std::max(start, at + 1);
    constexpr std::string_view mirror = "tests/"; // it has folders of the same names
    if (file.substr(0, start).ends_with(mirror)) start -= mirror.size();
    return start > 0 ? file.substr(start) : "";
}

/// "Shop::Buy" of "void (anonymous namespace)::Shop::Buy<int>(int)::$_0::operator()() const".
std::string ShortName(std::string_view function) {
    constexpr std::string_view unnamed = "(anonymous namespace)::";
    std::string name;
    int depth = 0;
    for (; !function.empty(); function.remove_prefix(1)) {
        const char next = function.front();
        if (function.starts_with(unnamed))
            function.remove_prefix(unnamed.size() - 1);
        else if (next == '<')
            ++depth;
        else if (next == '>')
            --depth;
        else if (depth > 0)
            continue;
        else if (next == '(')
            break;
        else if (next == ' ')
            name.clear();
        else
            name += next;
    }
    return name == "operator" ? "operator()" : name; // a lambda's
}

backtrace_state* Symbols() {
    static backtrace_state* const symbols = backtrace_create_state(nullptr, true, nullptr, nullptr);
    return symbols;
}

struct Call {
    std::string function, file;
    int line;
};

/// The calls at an address: several where functions were compiled into each other.
std::vector<Call> CallsAt(Address returnsTo) {
    std::vector<Call> calls;
    const uintptr_t address = reinterpret_cast<uintptr_t>(returnsTo) - 1;
    constexpr auto ignore = [](void*, const char*, int) {};
    const auto add = [](void* list, uintptr_t, const char* file, int line, const char* function) {
        static_cast<std::vector<Call>*>(list)->push_back({ShortName(function ? function : ""), file ? file : "", line});
        return 0;
    };
    backtrace_pcinfo(Symbols(), address, add, ignore, &calls);
    if (calls.empty()) return calls;
    // The outermost has a full name.
    const auto rename = [](void* call, uintptr_t, const char* symbol, uintptr_t, uintptr_t) {
        if (symbol) static_cast<Call*>(call)->function = ShortName(ReadableTypeName(symbol));
    };
    backtrace_syminfo(Symbols(), address, rename, ignore, &calls.back());
    return calls;
}

/// Each place is looked up once: what fails may do so in every frame.
const std::vector<Call>& KnownCallsAt(Address returnsTo) {
    static auto* const known = new std::unordered_map<Address, std::vector<Call>>;
    static auto* const lock = new std::mutex;
    const std::lock_guard guard(*lock);
    const auto [place, isNew] = known->try_emplace(returnsTo);
    if (isNew) place->second = CallsAt(returnsTo);
    return place->second;
}

std::string Describe(std::span<const Address> addresses) {
    std::string text;
    for (const Address address : addresses)
        for (const auto& [function, path, line] : KnownCallsAt(address)) {
            const std::string_view file = OwnFile(path);
            if (file.starts_with("engine/device/StackTrace.") || file.starts_with("engine/object/Log."))
                text.clear(); // leaves out the calls that only record the line or the exception
            else if (!file.empty())
                text += Str(text.empty() ? "" : "\n", function, " (", file, ":", line, ")");
        }
    return text;
}
}

/// Every throw comes by here, also those of libraries.
void abi::__cxa_throw(void* exception, std::type_info* type, void (*destroy)(void*)) {
    static const auto proceed = reinterpret_cast<decltype(&abi::__cxa_throw)>(::dlsym(RTLD_NEXT, "__cxa_throw"));
    Throw thrown{exception};
    thrown.count = static_cast<size_t>(std::max(::backtrace(thrown.calls, std::size(thrown.calls)), 1));
    {
        Throws& throws = LastThrows();
        const std::lock_guard guard(throws.lock);
        throws.latest[throws.count++ % std::size(throws.latest)] = thrown;
    }
    proceed(exception, type, destroy);
}

struct StackTrace::Calls {
    std::vector<Address> toThrow, toHere;
    std::once_flag isRead;
    std::string text;
};

StackTrace StackTrace::Of(const LogLine& line) {
    StackTrace trace;
    if (line.level == LogLevel::Info || line.level == LogLevel::Warning) return trace;
    trace.m_calls = std::make_shared<Calls>();
    auto& [toThrow, toHere, isRead, text] = *trace.m_calls;
    toHere.resize(64);
    toHere.resize(static_cast<size_t>(::backtrace(toHere.data(), static_cast<int>(toHere.size()))));
    for (const Address call : CallsToThrow(std::current_exception())) {
        if (std::ranges::count(toHere, call)) break; // from here on they are the same
        toThrow.push_back(call);
    }
    return trace;
}

const std::string& StackTrace::ToString() const {
    static const std::string none;
    if (!m_calls) return none;
    std::call_once(m_calls->isRead, [&calls = *m_calls] {
        if (!calls.toThrow.empty()) calls.text = Describe(calls.toThrow) + "\ncaught by ";
        calls.text += Describe(calls.toHere);
    });
    return m_calls->text;
}
