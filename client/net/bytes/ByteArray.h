#pragma once
#include <bit>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

/// Numbers and texts as bytes, the highest first, and back. Reading past the end throws.
class ByteArray {
public:
    ByteArray() = default;
    explicit ByteArray(std::string bytes) : Bytes(std::move(bytes)) {}

    void WriteInt(int32_t value) { Write<4>(static_cast<uint32_t>(value)); }
    void WriteShort(int32_t value) { Write<2>(static_cast<uint32_t>(value)); }
    void WriteInt8(int32_t value) { Write<1>(static_cast<uint32_t>(value)); }
    void WriteDouble(double value) { Write<8>(std::bit_cast<uint64_t>(value)); }
    void WriteString(std::string_view text) {
        if (text.size() > UINT16_MAX) throw std::length_error("a text of this protocol has at most 65535 bytes");
        WriteShort(static_cast<int32_t>(text.size()));
        Bytes += text;
    }

    int32_t ReadInt32() { return static_cast<int32_t>(Read<4>()); }
    int16_t ReadInt16() { return static_cast<int16_t>(Read<2>()); }
    uint16_t ReadUShort() { return static_cast<uint16_t>(Read<2>()); }
    uint8_t ReadInt8() { return static_cast<uint8_t>(Read<1>()); }
    double ReadDouble() { return std::bit_cast<double>(Read<8>()); }
    std::string ReadString() { return std::string(ReadBytes(ReadUShort())); }
    std::string_view ReadBytes(size_t count) {
        if (count > Bytes.size() - Postion) throw std::out_of_range("the message ends too early");
        Postion += count;
        return std::string_view(Bytes).substr(Postion - count, count);
    }

    std::string Bytes;
    size_t Postion = 0; // where reading goes on

private:
    template<size_t Size> void Write(uint64_t value) {
        for (size_t i = Size; i-- > 0;) Bytes += static_cast<char>(value >> 8 * i);
    }
    template<size_t Size> uint64_t Read() {
        uint64_t value = 0;
        for (const char byte : ReadBytes(Size)) value = value << 8 | static_cast<uint8_t>(byte);
        return value;
    }
};
