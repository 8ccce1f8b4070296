#include "engine/text/Utf8.h"
#include "engine/ui/InputField.h"

namespace {
/// Which characters count twice.
enum class SplitType {
    ASCII = 1, // those that ASCII lacks, and the question mark, which stands for them there
    GB,        // those of several bytes
    Unicode,   // those beyond 255
    UTF8       // those of several bytes
};
DESCRIBE_ENUM(SplitType, ASCII, GB, Unicode, UTF8)

/// Cuts what is typed after 50 characters. Templates add it to an input field, or name one.
class CheckChatMsgLengthScript : public Component {
    SETTINGS(CheckChatMsgLengthScript, input, m_SplitType)

    void OnStart() override {
        if (!input) input = Node().Get<InputField>();
        input->Changed.AddFor(Ref(*this), [this](const std::string& text) {
            if (const std::string allowed(Allowed(text)); allowed != text) input->SetText(allowed);
        });
    }

    std::string_view Allowed(std::string_view text) const {
        constexpr int Most = 50;
        int weight = 0;
        for (size_t at = 0; at < text.size();) {
            const size_t begin = at;
            weight += CountsTwice(Utf8::Next(text, at)) ? 2 : 1;
            if (weight > Most) return text.substr(0, begin);
        }
        return text;
    }
    bool CountsTwice(char32_t character) const {
        if (m_SplitType == SplitType::Unicode) return character > 255;
        return character > 127 || (m_SplitType == SplitType::ASCII && character == U'?');
    }

    Ref<InputField> input;
    SplitType m_SplitType = SplitType::ASCII;
};
COMPONENT(CheckChatMsgLengthScript)
}
