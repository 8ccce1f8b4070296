#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Align.h"
#include "engine/ui/Graphic.h"
#include <ranges>

// What templates can say of interface objects. docs/TEMPLATES.md lists all of it.

namespace {
UIRect& RectOf(Scenode& node) {
    UIRect* rect = UIRect::Of(node);
    return rect ? *rect : node.Add<UIRect>();
}

std::vector<float> Numbers(const Value& value, std::initializer_list<size_t> counts, std::string_view expected) {
    std::vector<float> numbers;
    if (!value.IsList()) value.Fail(expected);
    Read(value, numbers);
    if (std::ranges::count(counts, numbers.size()) == 0) value.Fail(expected);
    return numbers;
}

void SetAnchors(Scenode& node, const Value& value) {
    const auto n = Numbers(value, {2, 4}, "a point [x, y] or two of them, [x, y, x, y]");
    RectOf(node).SetAnchors({n[0], n[1]}, n.size() == 4 ? Vec2{n[2], n[3]} : Vec2{n[0], n[1]});
}

/// The edge or corner of the parent that an object is attached to.
void SetDock(Scenode& node, const Value& value) {
    const Vec2 point = PartsOf(static_cast<Align>(ReadAs<AlignWord>(value)));
    RectOf(node).SetAnchors(point, point);
    RectOf(node).SetPivot(point);
}

void SetPivot(Scenode& node, const Value& value) { RectOf(node).SetPivot(ReadAs<Vec2>(value)); }

void SetFill(Scenode& node, const Value& value) {
    UIRect& rect = RectOf(node);
    if (const bool* whole = value.As<bool>()) {
        if (*whole) rect.Fill();
    } else if (value.IsList()) {
        const auto n = Numbers(value, {4}, "[left, top, right, bottom]");
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetOffsets({n[0], n[3]}, {-n[2], -n[1]});
    } else if (value == Value("width")) {
        rect.SetAnchors({0, rect.AnchorMin().y}, {1, rect.AnchorMax().y});
        rect.SetSizeDelta({0, rect.SizeDelta().y});
    } else if (value == Value("height")) {
        rect.SetAnchors({rect.AnchorMin().x, 0}, {rect.AnchorMax().x, 1});
        rect.SetSizeDelta({rect.SizeDelta().x, 0});
    } else {
        rect.Fill(ReadAs<float>(value));
    }
}

void SetSize(Scenode& node, const Value& value) { RectOf(node).SetSizeDelta(ReadAs<Vec2>(value)); }
void SetAt(Scenode& node, const Value& value) { RectOf(node).SetAnchoredPosition3D(ReadAs<Vec3>(value)); }

/// A word that stands for a setting of whichever component of the object has it.
struct SettingWord {
    std::string_view word, setting;
};
constexpr SettingWord SettingWords[] = {
    {"color", "color"},
    {"grey", "grey"},
    {"hits", "hitTarget"},
    {"sprite", "sprite"},
    {"texture", "texture"},
    {"draw", "type"},
    {"amount", "fillAmount"},
    {"from", "fillFrom"},
    {"around", "fillAround"},
    {"clockwise", "clockwise"},
    {"keep_shape", "keepsShape"},
    {"blend", "blend"},
    {"skeleton", "skeleton"},
    {"skin", "skin"},
    {"clip", "clip"},
    {"loop", "loop"},
    {"shape", "shape"},
    {"interactable", "interactable"},
    {"pressed", "pressedPicture"},
    {"unusable", "greyPicture"},
    {"press_shift", "pressShift"},
    {"click", "Clicked"},
    {"is_on", "isOn"},
    {"on_sprite", "onPicture"},
    {"on_color", "onColor"},
    {"value", "value"},
    {"limit", "limit"},
    {"options", "options"},
};

/// The last component that has the setting takes it: on a picture with a text, `color` means the text.
bool ReadSetting(Scenode& node, std::string_view setting, const Value& value) {
    return std::ranges::any_of(std::views::reverse(node.Components()), [&](const auto& component) {
        return component->Class().read && component->Class().read(*component, setting, value);
    });
}

/// Words that give an object a layout: `grid: { cell: [150, 170], columns: 8 }`.
struct LayoutWord {
    std::string_view word, component;
};
constexpr LayoutWord LayoutWords[] = {{"grid", "GridLayout"}, {"row", "LineLayout"}, {"column", "LineLayout"}};

/// `fits: true`, or one of "width" and "height".
void SetFits(Scenode& node, const Value& value) {
    Value settings;
    if (value == Value("width") || value == Value("height")) {
        settings.Set("width", value == Value("width"));
        settings.Set("height", value == Value("height"));
    } else if (value != Value(true)) {
        value.Fail("true, width or height");
    }
    TemplateWords::ReadComponent(node, "SizeFitter", settings);
}

/// `scroll: horizontal`, `vertical` or `both`.
void SetScroll(Scenode& node, const Value& value) {
    const std::string* way = value.As<std::string>();
    if (!way || (*way != "horizontal" && *way != "vertical" && *way != "both"))
        value.Fail("horizontal, vertical or both");
    Value settings;
    settings.Set("horizontal", *way != "vertical");
    settings.Set("vertical", *way != "horizontal");
    TemplateWords::ReadComponent(node, "ScrollView", settings);
}

/// A kind of object: its name, how names of such objects end, and what it is made of.
struct Kind {
    std::string name;
    std::vector<std::string> endings;
    std::vector<std::string_view> components;
};
const Kind Kinds[] = {
    {"rect", {"_nilc", "_cont", "_panel"}, {}},
    {"image", {"_img", "_image"}, {"Image"}},
    {"raw_image", {"_rawimg"}, {"RawImage"}},
    {"text", {"_txt", "_text"}, {"Text"}},
    {"sign", {}, {"Image", "Text"}},
    {"button", {"_btn", "_button"}, {"Image", "Button"}},
    {"toggle", {"_tgl", "_toggle"}, {"Image", "Toggle"}},
    {"slider", {"_slider"}, {"Image", "Slider"}},
    {"input", {"_inputf", "_input"}, {"Image", "InputField"}},
    {"dropdown", {"_dlist"}, {"Image", "Dropdown"}},
    {"scroll", {"_scrv"}, {"Image", "Mask", "ScrollView"}},
    {"mask", {"_mask"}, {"Mask"}},
    {"skeleton", {"_kavro"}, {"SkeletonGraphic"}},
};

const Color Ivory{1, 0.957f, 0.863f};

void Make(Scenode& node, const Kind& kind) {
    RectOf(node);
    for (const std::string_view name : kind.components) TemplateWords::ReadComponent(node, name, {});
    if (const Ref<Text> text = node.Get<Text>()) {
        TextStyle style = text->Style();
        style.rich = false; // players write names and more: only texts that say so understand tags
        text->SetStyle(style);
    }
    if (kind.name == "text") { // fingers reach what lies below a text
        node.Get<Graphic>()->SetHitTarget(false);
        node.Get<Graphic>()->SetTint(Ivory);
    }
}

const bool s_added = [] {
    TemplateWords::AddSetting("anchors", SetAnchors);
    TemplateWords::AddSetting("dock", SetDock);
    TemplateWords::AddSetting("pivot", SetPivot);
    TemplateWords::AddSetting("size", SetSize);
    TemplateWords::AddSetting("fill", SetFill);
    TemplateWords::AddSetting("at", SetAt);
    for (const SettingWord& word : SettingWords)
        TemplateWords::AddSetting(std::string(word.word), [word](Scenode& node, const Value& value) {
            if (!ReadSetting(node, word.setting, value))
                value.Fail(Str("nothing: ", node.Name(), " has no part with \"", word.word, "\""));
        });
    for (const LayoutWord& word : LayoutWords)
        TemplateWords::AddSetting(std::string(word.word), [word](Scenode& node, const Value& value) {
            Component& layout = TemplateWords::ReadComponent(node, word.component, value);
            if (word.word == "column") layout.Class().read(layout, "vertical", true);
        });
    TemplateWords::AddSetting("fits", SetFits);
    TemplateWords::AddSetting("scroll", SetScroll);
    for (const Kind& kind : Kinds)
        TemplateWords::AddKind(kind.name, kind.endings, [&kind](Scenode& node) { Make(node, kind); });
    TemplateWords::SetPlainKind([](Scenode& node) { RectOf(node); });
    return true;
}();
}
