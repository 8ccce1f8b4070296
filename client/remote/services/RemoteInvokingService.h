#pragma once
#include "client/remote/ServiceManager.h"
#include "client/remote/services/ConsoleTypeName.h"
#include "client/values/SimpleJsonUtils.h"

namespace VeskRemoteConsole {

/// What a tool shows of a parameter. Texts may have a few values to choose from.
struct ParamsDescription {
    std::string paramName, paramsDescriptionName = "";
    std::vector<std::string> selectItemValues = {};
    std::function<std::string()> getDefaultValue = nullptr; // of a text
};

/// The functions of the game that tools may call. One enters where it is defined:
///
///     const bool s_known = RemoteInvoking::Add("Bag", "Fill", &Fill, {.showName = "Fill the bag"}, {{"count"}});
class RemoteInvoking {
public:
    static constexpr std::string_view MethodType_Custom = "Custom", MethodType_System = "System";
    struct Description {
        std::string methodType = std::string(MethodType_Custom), showName = "", description = "";
    };
    using Arguments = std::unordered_map<std::string, std::string>; // each in JSON

    /// All parameters are described, in their order.
    template<class... Parameters>
    static bool Add(std::string className, std::string name, void (*function)(Parameters...), Description description,
                    std::vector<ParamsDescription> parameters) {
        Method method{{std::move(description.methodType), std::move(description.showName),
                       std::move(description.description), std::move(className), std::move(name)}};
        method.call = [function, parameters](const Arguments& arguments) {
            size_t i = 0;
            // In braces they are read in this order.
            std::tuple<std::remove_cvref_t<Parameters>...> values{
                Argument<std::remove_cvref_t<Parameters>>(arguments, parameters.at(i++).paramName)...};
            std::apply(function, std::move(values));
        };
        size_t i = 0;
        (method.parameters.push_back(Describe<std::remove_cvref_t<Parameters>>(std::move(parameters.at(i++)))), ...);
        return Add(std::move(method));
    }

    /// All of them, with what their parameters are at the moment.
    static std::vector<MethodData> Methods();
    /// None for an unknown one. Throws what the function throws, and for an argument that is missing or wrong.
    static CallResult Call(const std::string& className, const std::string& name, const Arguments& arguments);

private:
    struct Parameter {
        ParamsData data;
        std::function<std::string()> getDefault;
    };
    struct Method {
        MethodData data;
        std::vector<Parameter> parameters = {};
        std::function<void(const Arguments&)> call = nullptr;
    };
    static bool Add(Method method);
    static std::vector<Method>& All();

    template<class T> static T Argument(const Arguments& arguments, const std::string& name) {
        const auto found = arguments.find(name);
        if (found == arguments.end()) throw std::runtime_error("there is no value for " + name);
        if (found->second.empty()) return T{};
        return SimpleJsonUtils::Parse<T>(found->second).value_or(T{});
    }

    template<class T> static std::vector<std::string> Choices() {
        if constexpr (IsVector<T>) return Choices<typename T::value_type>();
        if constexpr (std::is_same_v<T, bool>) return {"true", "false"};
        std::vector<std::string> names;
        if constexpr (DescribedEnum<T>)
            for (const auto& [name, member] : DescribeEnum(T{})) names.emplace_back(name);
        return names;
    }

    template<class T> static Parameter Describe(ParamsDescription description) {
        ParamsData data{std::move(description.paramsDescriptionName), std::move(description.paramName),
                        ConsoleTypeName<T>(), "", Choices<T>()};
        T nothing{};
        if constexpr (DescribedEnum<T>) nothing = DescribeEnum(T{})[0].second;
        std::function<std::string()> getDefault = [nothing] {
            Log::Info("CreateDefultInstance Type:", ConsoleTypeName<T>());
            return SimpleJsonUtils::ToJson(nothing);
        };
        if constexpr (std::is_same_v<T, std::string>) {
            data.selectItemValues = std::move(description.selectItemValues);
            if (description.getDefaultValue)
                getDefault = [get = std::move(description.getDefaultValue)] { return SimpleJsonUtils::ToJson(get()); };
        }
        return {std::move(data), std::move(getDefault)};
    }
};

/// Tells tools which functions there are, and calls them.
class RemoteInvokingService : public CustomServiceBase {
public:
    std::string FunctionName() const override { return "RemoteInvoking"; }

private:
    void OnStart() override;
    void OnPlayerLogin(Player& player) override;
    void OnUseMethod(const NetMessageHandler& message);
};
}
