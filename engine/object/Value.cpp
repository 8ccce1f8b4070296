#include "engine/object/Value.h"
#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>
#include <yaml-cpp/yaml.h>

bool Value::IsEmpty() const {
    const auto isEmpty = []<class T>(const T& data) {
        if constexpr (requires { data.empty(); }) return data.empty();
        return std::is_same_v<T, std::monostate>;
    };
    return std::visit(isEmpty, m_data);
}

const Value::List& Value::Items() const& {
    if (const List* list = As<List>()) return *list;
    Fail("a list");
}

const Value::Map& Value::Members() const& {
    if (const Map* map = As<Map>()) return *map;
    Fail("names with values");
}

const Value* Value::Find(std::string_view name) const {
    if (const Map* map = As<Map>())
        for (const auto& [key, value] : *map)
            if (key == name) return &value;
    return nullptr;
}

const Value& Value::operator[](std::string_view name) const {
    if (const Value* value = Find(name)) return *value;
    Fail(Str("a member \"", name, "\""));
}

void Value::Set(std::string_view name, Value value) {
    if (IsNone()) m_data = Map{};
    Map* map = As<Map>();
    if (!map) Fail("names with values");
    for (auto& [key, old] : *map)
        if (key == name) {
            old = std::move(value);
            return;
        }
    map->emplace_back(name, std::move(value));
}

void Value::Push(Value value) {
    if (IsNone()) m_data = List{};
    List* list = As<List>();
    if (!list) Fail("a list");
    list->push_back(std::move(value));
}

std::string Value::Say() const {
    if (IsNone()) return "nothing";
    if (const List* list = As<List>()) return Str("a list of ", list->size());
    if (IsMap()) return "names with values";
    std::string text = WriteJson(*this, {.most = 60});
    return text.size() > 60 ? text.substr(0, 57) + "..." : text;
}

std::string Value::Where() const { return line ? Str(source, ":", line, ": ") : ""; }

void Value::Fail(std::string_view expected) const {
    throw ValueError(Str(Where(), "expected ", expected, ", found ", Say()));
}

namespace {
using Json = nlohmann::json;

constexpr int MostLevels = 500; // a hostile text must not exhaust the stack

/// Hears from the parser what stands in a text, piece by piece, and puts the data together.
class JsonReader {
public:
    explicit JsonReader(size_t mostValues) : m_room(mostValues) {}
    Value Whole() { return std::move(m_whole); }

    bool null() { return Put({}); }
    bool boolean(bool truth) { return Put(truth); }
    bool number_integer(int64_t number) { return Put(number); }
    bool number_unsigned(uint64_t number) {
        return Put(std::in_range<int64_t>(number) ? Value(static_cast<int64_t>(number)) : Value(number));
    }
    bool number_float(double number, const std::string&) { return Put(number); }
    bool string(std::string& text) { return Put(std::move(text)); }
    bool binary(Json::binary_t&) { return false; } // no text has any

    bool start_array(size_t) { return Open(Value::List()); }
    bool end_array() { return Close(); }
    bool start_object(size_t) { return Open(Value::Map()); }
    bool key(std::string& name) {
        m_open.back()->As<Value::Map>()->emplace_back(std::move(name), Value());
        return true;
    }
    bool end_object() {
        Unite(*m_open.back()->As<Value::Map>());
        return Close();
    }
    [[noreturn]] bool parse_error(size_t, const std::string&, const Json::exception& failure) {
        throw ValueError(failure.what());
    }

private:
    bool Put(Value value) {
        *Place() = std::move(value);
        return true;
    }
    bool Open(Value value) {
        if (m_open.size() > MostLevels) throw ValueError("a JSON text with too many levels");
        Value* const place = Place();
        *place = std::move(value);
        m_open.push_back(place);
        return true;
    }
    bool Close() {
        m_open.pop_back();
        return true;
    }
    /// Where the next value belongs.
    Value* Place() {
        if (m_room-- == 0) throw ValueError("a JSON text with too many values");
        if (m_open.empty()) return &m_whole;
        if (Value::List* list = m_open.back()->As<Value::List>()) return &list->emplace_back();
        return &m_open.back()->As<Value::Map>()->back().second;
    }
    /// Of members with one name the last one counts, where the first one stood.
    static void Unite(Value::Map& members) {
        std::map<std::string, size_t> places;
        Value::Map united;
        for (auto& [name, value] : members) {
            const auto [place, isNew] = places.try_emplace(name, united.size());
            if (isNew)
                united.emplace_back(std::move(name), std::move(value));
            else
                united[place->second].second = std::move(value);
        }
        members = std::move(united);
    }

    size_t m_room; // for so many values more
    Value m_whole;
    std::vector<Value*> m_open; // lists and maps whose end is still to come
};

/// Puts null in the place of every bare word that JSON does not know.
std::string ReplaceWords(std::string_view text) {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; };
    std::string out;
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        if (text[i] == '"') {
            for (++i; i < text.size() && text[i] != '"'; ++i)
                if (text[i] == '\\') ++i;
            i = std::min(i + 1, text.size());
        } else if (isLetter(text[i])) {
            while (i < text.size() && isLetter(text[i])) ++i;
            const std::string_view word = text.substr(start, i - start);
            const bool inNumber = start > 0 && text[start - 1] >= '0' && text[start - 1] <= '9';
            if (word != "true" && word != "false" && !inNumber) {
                out += "null";
                continue;
            }
        } else {
            ++i;
        }
        out += text.substr(start, i - start);
    }
    return out;
}

void WriteText(std::string& out, const std::string& text, bool ascii) {
    const auto isPlain = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; };
    if (std::ranges::all_of(text, isPlain))
        out.append(1, '"').append(text).append(1, '"');
    else
        out += Json(text).dump(-1, ' ', ascii, Json::error_handler_t::replace);
}

void Write(std::string& out, const Value& value, const JsonStyle& style, int depth) {
    const int indent = style.indent;
    const auto newLine = [&](int level) {
        if (indent >= 0) out.append(1, '\n').append(static_cast<size_t>(indent * level), ' ');
    };
    const auto number = [&](auto real) {
        if (!std::isfinite(real))
            out += style.nothing;
        else
            out += Str(real);
    };
    if (value.IsNone())
        out += style.nothing;
    else if (const bool* truth = value.As<bool>())
        out += *truth ? "true" : "false";
    else if (const int64_t* whole = value.As<int64_t>())
        out += Str(*whole);
    else if (const uint64_t* large = value.As<uint64_t>())
        out += Str(*large);
    else if (const float* single = value.As<float>())
        number(*single);
    else if (const double* real = value.As<double>())
        number(*real);
    else if (const std::string* text = value.As<std::string>())
        WriteText(out, text->size() > style.most ? text->substr(0, style.most) : *text, style.ascii);
    else if (const Value::List* list = value.As<Value::List>()) {
        out += '[';
        for (size_t i = 0; i < list->size() && out.size() < style.most; ++i) {
            if (i > 0) out += ',';
            newLine(depth + 1);
            Write(out, (*list)[i], style, depth + 1);
        }
        if (!list->empty()) newLine(depth);
        out += ']';
    } else {
        const Value::Map& map = value.Members();
        out += '{';
        for (size_t i = 0; i < map.size() && out.size() < style.most; ++i) {
            if (i > 0) out += ',';
            newLine(depth + 1);
            WriteText(out, map[i].first, style.ascii);
            out += indent >= 0 ? ": " : ":";
            Write(out, map[i].second, style, depth + 1);
        }
        if (!map.empty()) newLine(depth);
        out += '}';
    }
}

/// Texts are quoted, so that "12" does not come back as a number.
void WriteYaml(YAML::Emitter& out, const Value& value) {
    if (const std::string* text = value.As<std::string>()) {
        out << YAML::DoubleQuoted << *text;
    } else if (value.IsNone()) {
        out << YAML::Null;
    } else if (value.IsList()) {
        out << YAML::BeginSeq;
        for (const Value& item : value.Items()) WriteYaml(out, item);
        out << YAML::EndSeq;
    } else if (value.IsMap()) {
        out << YAML::BeginMap;
        for (const auto& [name, member] : value.Members()) {
            out << YAML::Key << name << YAML::Value;
            WriteYaml(out, member);
        }
        out << YAML::EndMap;
    } else {
        out << WriteJson(value);
    }
}

/// Names of texts are never freed, because every value that was read from one points at it.
const char* Keep(std::string_view name) {
    static std::set<std::string, std::less<>> names;
    const auto found = names.find(name);
    return (found == names.end() ? names.emplace(name).first : found)->c_str();
}

/// `room` is how many more values may be made: aliases could make any number of them out of a short text.
Value FromYaml(const YAML::Node& node, const char* name, size_t& room, int depth = 0) {
    const int line = std::max(node.Mark().line, 0) + 1; // an empty text has none
    if (depth > MostLevels || room-- == 0)
        throw ValueError(Str(name, ":", line, ": too many levels, or a part that holds itself"));
    Value value;
    switch (node.Type()) {
    case YAML::NodeType::Scalar: {
        const std::string& text = node.Scalar();
        const bool quoted = node.Tag() == "!";
        if (quoted)
            value = text;
        else if (text == "true" || text == "false")
            value = text == "true";
        else if (const auto whole = ParseNumber<int64_t>(text))
            value = *whole;
        else if (const auto real = ParseNumber<double>(text); real && text.find_first_of("0123456789") != text.npos)
            value = *real;
        else
            value = text;
        break;
    }
    case YAML::NodeType::Sequence: {
        Value::List list;
        for (const YAML::Node& item : node) list.push_back(FromYaml(item, name, room, depth + 1));
        value = std::move(list);
        break;
    }
    case YAML::NodeType::Map: {
        Value::Map map;
        std::set<std::string> keys;
        for (const auto& member : node) {
            const std::string& key = member.first.Scalar();
            if (!keys.insert(key).second)
                throw ValueError(Str(name, ":", member.first.Mark().line + 1, ": \"", key, "\" stands here twice"));
            map.emplace_back(key, FromYaml(member.second, name, room, depth + 1));
        }
        value = std::move(map);
        break;
    }
    default: break;
    }
    value.source = name;
    value.line = line;
    return value;
}
}

Value ParseJson(std::string_view text, BareWords words, size_t mostValues) {
    JsonReader reader(mostValues);
    words == BareWords::Refuse ? Json::sax_parse(text, &reader) : Json::sax_parse(ReplaceWords(text), &reader);
    return reader.Whole();
}

std::string WriteJson(const Value& value, const JsonStyle& style) {
    std::string out;
    Write(out, value, style, 0);
    return out;
}

Value ParseYaml(std::string_view text, std::string_view source) {
    try {
        size_t room = text.size() + 1;
        return FromYaml(YAML::Load(std::string(text)), Keep(source), room);
    } catch (const YAML::Exception& failure) {
        throw ValueError(Str(source, ":", failure.mark.line + 1, ": ", failure.msg));
    }
}

std::string WriteYaml(const Value& value) {
    YAML::Emitter out;
    WriteYaml(out, value);
    return out.c_str();
}

Value WithoutNone(Value value) {
    if (Value::List* list = value.As<Value::List>()) {
        std::erase_if(*list, [](const Value& item) { return item.IsNone(); });
        for (Value& item : *list) item = WithoutNone(std::move(item));
    } else if (Value::Map* map = value.As<Value::Map>()) {
        std::erase_if(*map, [](const auto& member) { return member.second.IsNone(); });
        for (auto& [name, member] : *map) member = WithoutNone(std::move(member));
    }
    return value;
}
