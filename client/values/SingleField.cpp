/*
 * Gives cells their default content and their text for display. Defaults of enumerations come from
 * a shared table that AddEnumType fills, so a type must be added before a cell of it is reset or
 * built without content.
 */
#include "client/values/SingleField.h"
#include "engine/object/TypeName.h"

namespace {
/// The first name of every known enumeration.
std::map<std::string, std::string>& EnumDefaults() {
    // Created at the first call, so enumerations can be added even while other statics are being
    // set up.
    static std::map<std::string, std::string> defaults;
    return defaults;
}
}

std::string SingleField::TypeNameOf(const std::type_info& type) {
    const std::string name = TypeName(type);
    // Without a ':' the search gives npos, and adding 1 makes it 0: the whole name stays. Types
    // that differ only in namespace share one entry.
    return name.substr(name.rfind(':') + 1);
}

bool SingleField::AddEnumType(std::string name, std::string_view first) {
    return EnumDefaults().insert_or_assign(std::move(name), first).second;
}

SingleField::SingleField(FieldType type, std::optional<std::string> content, std::string enumType)
    : m_type(type), m_enumType(std::move(enumType)) {
    // An empty text counts as content and is kept.
    if (content)
        m_content = std::move(*content);
    else
        Reset();
}

void SingleField::Reset() {
    switch (m_type) {
    case FieldType::Bool: m_content = "False"; break;
    case FieldType::Int:
    case FieldType::Float: m_content = "0"; break;
    case FieldType::Vector2: m_content = "0,0"; break;
    case FieldType::Vector3: m_content = "0,0,0"; break;
    case FieldType::Color: m_content = "1,1,1,1"; break;
    case FieldType::Enum:
        if (m_enumType.empty()) throw std::runtime_error("EnumType is Null! ");
        // Checked first, since [] would add an empty entry for an unknown name.
        if (!EnumDefaults().contains(m_enumType)) throw std::runtime_error("there is no enumeration " + m_enumType);
        m_content = EnumDefaults()[m_enumType];
        break;
    default: break;
    }
}

std::string SingleField::GetShowString() const {
    // Content is parsed and written anew, so "true" shows as "True", and content that doesn't fit
    // the kind throws.
    switch (m_type) {
    case FieldType::Bool: return ParseTool::Text(Get<bool>());
    case FieldType::Int: return ParseTool::Text(Get<int32_t>());
    case FieldType::Float: return ParseTool::Text(Get<float>());
    case FieldType::Vector2: return "(" + ParseTool::Text(Get<Vec2>()) + ")";
    case FieldType::Vector3: return "(" + ParseTool::Text(Get<Vec3>()) + ")";
    case FieldType::Color: return "(" + ParseTool::Text(Get<Color>()) + ")";
    default: return m_content;
    }
}
