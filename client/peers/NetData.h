#pragma once
#include "engine/object/Describe.h"
#include "engine/object/Str.h"
#include <stdexcept>
#include <string>
#include <vector>

namespace PeerNetManager {

template<class T>
concept ListLike = requires(T list) {
    list.push_back(list.front());
};

/// Numbers, texts and records as bytes, the lowest first. Records go field by field, as their lists have them.
class NetDataWriter {
public:
    template<class T> void Put(const T& value) {
        if constexpr (std::is_enum_v<T>) {
            Put(static_cast<int32_t>(value));
        } else if constexpr (std::is_integral_v<T>) {
            for (size_t i = 0; i < sizeof value; ++i) Bytes += static_cast<char>(static_cast<uint64_t>(value) >> 8 * i);
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            const std::string_view text = value;
            PutCount<int32_t>(text.size());
            Bytes += text;
        } else if constexpr (requires { value.has_value(); }) {
            Put(value.value_or(typename T::value_type()));
        } else if constexpr (ListLike<T>) {
            if constexpr (std::is_same_v<typename T::value_type, std::string>)
                PutCount<uint16_t>(value.size());
            else
                PutCount<int32_t>(value.size());
            for (const auto& item : value) Put(item);
        } else {
            EachField(value, [&](std::string_view, const auto& field) { Put(field); });
        }
    }
    std::string Bytes;

private:
    template<class Count> void PutCount(size_t count) {
        if (!std::in_range<Count>(count)) throw std::length_error("too long for a packet");
        Put(static_cast<Count>(count));
    }
};

/// Reads what the writer has written. It takes memory for bytes that are there, never for a count that claims more;
/// reading past the end throws.
class NetDataReader {
public:
    explicit NetDataReader(std::string_view bytes) : m_rest(bytes) {}

    template<class T> T Get() {
        T value{};
        Get(value);
        return value;
    }
    template<class T> void Get(T& value) {
        if constexpr (std::is_enum_v<T>) {
            value = static_cast<T>(Get<int32_t>());
        } else if constexpr (std::is_same_v<T, bool>) {
            value = Take(1)[0] != 0;
        } else if constexpr (std::is_integral_v<T>) {
            uint64_t bits = 0;
            const std::string_view bytes = Take(sizeof value);
            for (size_t i = 0; i < sizeof value; ++i) bits |= uint64_t{static_cast<uint8_t>(bytes[i])} << 8 * i;
            value = static_cast<T>(bits);
        } else if constexpr (std::is_same_v<T, std::string>) {
            const auto count = Get<int32_t>();
            value = count > 0 ? Take(static_cast<size_t>(count)) : "";
        } else if constexpr (requires { value.has_value(); }) {
            GetIfWhole(value);
        } else if constexpr (ListLike<T>) {
            using Item = typename T::value_type;
            using Count = std::conditional_t<std::is_same_v<Item, std::string>, uint16_t, int32_t>;
            for (auto left = Get<Count>(); left > 0; --left) value.push_back(Get<Item>());
        } else {
            EachField(value, [&](std::string_view, auto& field) { Get(field); });
        }
    }
    std::string_view Rest() const { return m_rest; }

private:
    std::string_view Take(size_t count) {
        if (count > m_rest.size()) throw std::out_of_range("the packet ends too early");
        const std::string_view taken = m_rest.substr(0, count);
        m_rest.remove_prefix(count);
        return taken;
    }
    /// None, and nothing taken, for what the bytes don't hold whole.
    template<class T> void GetIfWhole(std::optional<T>& value) {
        const std::string_view before = m_rest;
        try {
            Get(value.emplace());
        } catch (const std::out_of_range&) {
            value.reset();
            m_rest = before;
        }
    }

    std::string_view m_rest;
};
}
