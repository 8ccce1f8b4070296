#pragma once
#include "engine/object/Value.h"
#include <functional>

struct lua_State;

/// An environment for Lua scripts. They reach the game through `ScriptFunctions` alone: no files, no commands, no
/// native code. What fails in a script is thrown here, with the line and the way to it.
class LuaEnvironment {
public:
    /// The text of a module that scripts require, and its name in error lines; none when there is no such module.
    struct Module {
        std::string text, name;
    };
    using Loader = std::function<std::optional<Module>(const std::string& module)>;

    explicit LuaEnvironment(Loader loader);
    ~LuaEnvironment();
    LuaEnvironment(const LuaEnvironment&) = delete;
    LuaEnvironment& operator=(const LuaEnvironment&) = delete;

    void Run(std::string_view text, const std::string& name);
    /// Calls a global function. Returns whether scripts have defined it.
    bool Call(std::string_view function, const Value::List& arguments = {});

private:
    Loader m_loader;
    lua_State* m_lua;
};
