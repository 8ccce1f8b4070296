#include "Svg.h"
#include <cstdio>
#include <cstring>
#include <sstream>
#include <stdexcept>

std::string TagOf(const std::string& text, const std::string& beginning) {
    size_t start = text.find(beginning);
    return start == text.npos ? "" : text.substr(start, text.find('>', start) - start);
}

std::vector<double> Numbers(const std::string& tag, const std::string& attribute, std::vector<double> others) {
    std::string before = " " + attribute + "=\"";
    size_t start = tag.find(before);
    if (start == tag.npos) return others;
    std::istringstream text(tag.substr(start + before.size()));
    std::vector<double> numbers;
    for (double number; text >> number;) numbers.push_back(number);
    if (numbers.size() != others.size())
        throw std::runtime_error(tag + ">: " + attribute + " takes " + std::to_string(others.size()) + " numbers");
    return numbers;
}

std::string WithRoot(const std::string& text, const std::string& size, const std::string& canvas,
                     const std::string& style) {
    std::string tag = TagOf(text, "<svg");
    size_t start = text.find(tag), end = start + tag.size() + 1;
    for (const char* old : {" width=\"", " height=\"", " viewBox=\""})
        if (size_t at = tag.find(old); at != tag.npos) tag.erase(at, tag.find('"', at + strlen(old)) + 1 - at);
    return text.substr(0, start) + tag + " " + size + " " + canvas + "><style>" + style + "</style>" + text.substr(end);
}

std::string DataAddress(const std::string& text) {
    std::string address = "data:image/svg+xml,";
    for (unsigned char c : text)
        if (c > ' ' && c < 127 && !strchr("\"#%&<", c))
            address += char(c);
        else {
            char code[4];
            snprintf(code, sizeof code, "%%%02X", c);
            address += code;
        }
    return address;
}
