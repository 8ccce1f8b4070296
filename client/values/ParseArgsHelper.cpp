/*
 * Collects the values from a message's arguments in order and hands them to FillPlaces. Arguments
 * of other kinds take no place, so later values move up.
 */
#include "client/values/ParseArgsHelper.h"
#include "client/tables/StringPlus.h"
#include "client/values/Fill.h"
#include "client/values/ParseTool.h"

std::string ParseArgsHelper::ParseArgs(const std::vector<std::string>& args, std::string_view text) {
    constexpr int Named = 1, Plain = 4;
    constexpr size_t Most = 5;
    std::vector<std::optional<std::string>> values;
    for (const std::string& arg : args) {
        const auto part = [&arg](std::string_view whole, char mark) {
            const std::vector<std::string_view> parts = StringPlus::SplitDelimiter(mark, whole);
            if (parts.size() < 2) throw std::runtime_error("the message argument \"" + arg + "\" is not complete");
            return parts[1];
        };
        // Without a '|' the whole argument is read as the kind, and a kind that is no whole number
        // throws here.
        const int kind = ParseTool::Get<int32_t>(arg.substr(0, arg.find('|')));
        // Two cuts: "1|name:Mira" gives "name:Mira", then "Mira".
        if (kind == Named) values.emplace_back(part(part(arg, '|'), ':'));
        if (kind == Plain) values.emplace_back(part(arg, '|'));
    }
    return values.size() > Most ? std::string(text) : FillPlaces(text, values);
}
