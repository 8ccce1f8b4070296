#pragma once
#include "client/values/ParseTool.h"

/// A value with its kind, in its text form: what local records and JSON configs are made of.
struct SingleField {
    FieldType m_type = FieldType::String;
    std::string m_content;
    std::string m_enumType; // for an `Enum`: the type's name

    SingleField() = default;
    /// Without a content the cell has its kind's default.
    SingleField(FieldType type, std::optional<std::string> content, std::string enumType = "");
    template<class T>
    requires CellValue<T> || std::is_enum_v<T>
    explicit SingleField(const T& value) {
        if constexpr (std::is_enum_v<T>) {
            m_type = FieldType::Enum;
            m_enumType = TypeNameOf(typeid(T));
            m_content = EnumName(value);
        } else {
            m_type = *FieldTypeOf<T>;
            m_content = ParseTool::Text(value);
        }
    }
    explicit SingleField(std::string_view text) : m_content(text) {}

    /// Writes the kind's default; texts and arrays stay.
    void Reset();

    /// The content read as a `T`, whatever the cell's kind.
    template<CellValue T> T Get() const {
        if constexpr (std::is_same_v<T, std::string>)
            return m_content;
        else
            return ParseTool::Get<T>(m_content);
    }
    template<DescribedEnum E> E GetEnum() const {
        if (m_content.empty()) throw std::runtime_error("GetEnum Fail Content is null !");
        if (m_enumType != TypeNameOf(typeid(E)))
            throw std::runtime_error(Str("GetEnum Fail GetEnumType() is null !　->", m_enumType, "<-"));
        if (const std::optional<E> value = EnumByName<E>(m_content)) return *value;
        throw std::runtime_error(Str("Enum Parse Fail! EnumType is ->", m_enumType, "<-  GetEnumType() is ->",
                                     m_enumType, "<- Content is ->", m_content, "<-\nthere is no such name"));
    }
    /// For people.
    std::string GetShowString() const;

    /// Makes an enumeration known by its name, so that a cell of it has a default.
    template<DescribedEnum E> static bool AddEnumType() {
        return AddEnumType(TypeNameOf(typeid(E)), EnumName(DescribeEnum(E{})[0].second));
    }

private:
    static std::string TypeNameOf(const std::type_info& type); // without namespace
    static bool AddEnumType(std::string name, std::string_view first);
};
DESCRIBE(SingleField, m_type, m_content, m_enumType)
