#pragma once
#include "engine/object/Registry.h"
#include "engine/object/TypeName.h"

/// Something that the game does in every frame, whatever state it is in. Its class enters the registry:
///
///     const bool registered = Registry<IApplicationGlobalLogic>::Add<Weather>("Weather");
class IApplicationGlobalLogic {
public:
    virtual ~IApplicationGlobalLogic() = default;
    virtual void Init() {}
    virtual void Update() {}
};

/// The global logics that run, by class name, in the order in which they were started.
class GlobalLogicManager {
public:
    static void Init();
    static void InitLogic(const std::string& name);

    template<class T> static T& GetLogic() { return dynamic_cast<T&>(GetLogic(TypeName<T>())); }
    static IApplicationGlobalLogic& GetLogic(const std::string& name);
};
