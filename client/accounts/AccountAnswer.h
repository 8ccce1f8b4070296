#pragma once
#include "client/events/GlobalEvent.h"
#include "engine/object/Registry.h"

/// A record that the account server may send. To get one, listen to its type:
///
///     struct PrePay2Client : AccountAnswer<PrePay2Client> { std::string goodsID; };
///     DESCRIBE_MORE(PrePay2Client, CodeMessageBase, goodsID)
///     const bool s_known = AddAnswers<PrePay2Client>(); // in a source file: no other class is ever made
///
///     GlobalEvent::AddTypeEvent<PrePay2Client>({*this, &Shop::Pay});
class MessageClassInterface {
public:
    virtual ~MessageClassInterface() = default;
    virtual void ReadFrom(const Value& content) = 0;
    /// Calls all listeners to its type.
    virtual void DispatchMessage() const = 0;
};

/// An answer that says whether the request succeeded. Listeners to this type get each of them too, and so do listeners
/// to "ErrorCodeMessage", as a `const CodeMessageBase*` that is valid during the call.
struct CodeMessageBase : MessageClassInterface {
    int32_t code = 0; // 0 is success, see ErrorCodeDefine
    std::string e;    // what went wrong, in words
};
DESCRIBE(CodeMessageBase, code, e)

template<class Answer, class Base = CodeMessageBase> struct AccountAnswer : Base {
    void ReadFrom(const Value& content) override { Read(content, static_cast<Answer&>(*this)); }
    void DispatchMessage() const override { GlobalEvent::DispatchTypeEvent(static_cast<const Answer&>(*this)); }
};

template<class... Answers> bool AddAnswers() {
    return (Registry<MessageClassInterface>::Add<Answers>(TypeName<Answers>()) && ...);
}
