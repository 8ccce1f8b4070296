#include "client/scripts/LuaEnvironment.h"
#include "client/scripts/ScriptFunctions.h"
#include "engine/object/Log.h"
#include <algorithm>
#include <lua.hpp>

// The library is the one whose errors are exceptions: they clean up whatever of ours they pass. None may leave a call
// that Lua doesn't guard, so everything that can fail runs inside `Guarded`.

namespace {
constexpr int DeepestData = 64; // a table may hold itself

void Push(lua_State* lua, const Value& value) {
    luaL_checkstack(lua, 4, "data is nested too deeply");
    if (const bool* truth = value.As<bool>()) {
        lua_pushboolean(lua, *truth);
    } else if (const int64_t* number = value.As<int64_t>()) {
        lua_pushinteger(lua, *number);
    } else if (const uint64_t* large = value.As<uint64_t>()) {
        lua_pushinteger(lua, static_cast<int64_t>(*large));
    } else if (const float* single = value.As<float>()) {
        lua_pushnumber(lua, *single);
    } else if (const double* real = value.As<double>()) {
        lua_pushnumber(lua, *real);
    } else if (const std::string* text = value.As<std::string>()) {
        lua_pushlstring(lua, text->data(), text->size());
    } else if (value.IsList()) {
        lua_newtable(lua);
        int64_t index = 0;
        for (const Value& item : value.Items()) {
            Push(lua, item);
            lua_rawseti(lua, -2, ++index);
        }
    } else if (value.IsMap()) {
        lua_newtable(lua);
        for (const auto& [name, member] : value.Members()) {
            lua_pushlstring(lua, name.data(), name.size());
            Push(lua, member);
            lua_rawset(lua, -3);
        }
    } else {
        lua_pushnil(lua);
    }
}

Value Take(lua_State* lua, int index, int depth = 0);

/// A sequence becomes a list, anything else a map in the order of its names; an empty table is none.
Value TakeTable(lua_State* lua, int index, int depth) {
    if (depth > DeepestData) throw std::runtime_error("the table is nested too deeply");
    luaL_checkstack(lua, 4, "data is nested too deeply");
    const size_t length = lua_rawlen(lua, index);
    size_t items = 0;
    Value::Map map;
    for (lua_pushnil(lua); lua_next(lua, index) != 0; lua_pop(lua, 1)) {
        const lua_Integer place = lua_isinteger(lua, -2) ? lua_tointeger(lua, -2) : 0;
        if (place >= 1 && static_cast<size_t>(place) <= length) ++items;
        map.emplace_back(ReadAs<std::string>(Take(lua, lua_absindex(lua, -2))), Take(lua, lua_gettop(lua), depth + 1));
    }
    if (map.empty()) return {};
    if (items == map.size() && items == length) {
        Value::List list(length);
        for (auto& [name, item] : map) list[*ParseNumber<size_t>(name) - 1] = std::move(item);
        return list;
    }
    std::ranges::sort(map, {}, &Value::Map::value_type::first);
    return map;
}

Value Take(lua_State* lua, int index, int depth) {
    switch (lua_type(lua, index)) {
    case LUA_TNONE:
    case LUA_TNIL: return {};
    case LUA_TBOOLEAN: return lua_toboolean(lua, index) != 0;
    case LUA_TNUMBER:
        if (lua_isinteger(lua, index)) return static_cast<int64_t>(lua_tointeger(lua, index));
        return lua_tonumber(lua, index);
    case LUA_TSTRING: {
        size_t length = 0;
        const char* text = lua_tolstring(lua, index, &length);
        return std::string(text, length);
    }
    case LUA_TTABLE: return TakeTable(lua, index, depth);
    default: throw std::runtime_error(Str("a ", luaL_typename(lua, index), " can't leave the script"));
    }
}

Value::List TakeArguments(lua_State* lua) {
    Value::List arguments;
    for (int i = 1; i <= lua_gettop(lua); ++i) arguments.push_back(Take(lua, i));
    return arguments;
}

/// Runs code of ours that Lua has called: its failure becomes the script's, with the script's place.
template<class Body> int ForScript(lua_State* lua, Body&& body) {
    try {
        return body();
    } catch (const std::exception& failure) {
        luaL_where(lua, 1);
        lua_pushstring(lua, failure.what());
        lua_concat(lua, 2);
    }
    return lua_error(lua);
}

int CallFunction(lua_State* lua) {
    return ForScript(lua, [lua] {
        const auto* function = static_cast<const ScriptFunction*>(lua_touserdata(lua, lua_upvalueindex(1)));
        Push(lua, function->call(TakeArguments(lua)));
        return 1;
    });
}

int Print(lua_State* lua) {
    std::string line;
    for (int i = 1; i <= lua_gettop(lua); ++i) {
        line += (i > 1 ? " " : "") + std::string(luaL_tolstring(lua, i, nullptr));
        lua_pop(lua, 1);
    }
    Log::Info(line);
    return 0;
}

int LoadModule(lua_State* lua) {
    return ForScript(lua, [lua] {
        const auto& load = *static_cast<const LuaEnvironment::Loader*>(lua_touserdata(lua, lua_upvalueindex(1)));
        const std::string wanted = luaL_checkstring(lua, 1);
        const std::optional<LuaEnvironment::Module> module = load(wanted);
        if (!module) {
            lua_pushstring(lua, Str("there is no module ", wanted).c_str());
            return 1;
        }
        // "t": only texts, since compiled code could do anything.
        if (luaL_loadbufferx(lua, module->text.data(), module->text.size(), ("=" + module->name).c_str(), "t") !=
            LUA_OK)
            throw std::runtime_error(lua_tostring(lua, -1));
        lua_pushstring(lua, module->name.c_str());
        return 2;
    });
}

int AddTraceback(lua_State* lua) {
    luaL_traceback(lua, lua, luaL_tolstring(lua, 1, nullptr), 1);
    return 1;
}

template<class Body> void Guarded(lua_State* lua, Body body) {
    const int top = lua_gettop(lua); // not 0 when a function that a script called calls a script
    lua_pushcfunction(lua, AddTraceback);
    lua_pushcfunction(lua, [](lua_State* inside) {
        auto& run = *static_cast<Body*>(lua_touserdata(inside, 1));
        lua_settop(inside, 0);
        run();
        return lua_gettop(inside) <= LUA_MINSTACK ? 0 : luaL_error(inside, "Lua's stack has run over");
    });
    lua_pushlightuserdata(lua, &body);
    const bool failed = lua_pcall(lua, 1, 0, -3) != LUA_OK;
    const std::string failure = failed && lua_isstring(lua, -1) ? lua_tostring(lua, -1) : "the script failed";
    lua_settop(lua, top);
    if (failed) throw std::runtime_error(failure);
}

/// The libraries that only compute, and what leads nowhere else.
void OpenLibraries(lua_State* lua, LuaEnvironment::Loader& loader) {
    constexpr luaL_Reg libraries[] = {
        {LUA_GNAME, luaopen_base},       {LUA_LOADLIBNAME, luaopen_package}, {LUA_COLIBNAME, luaopen_coroutine},
        {LUA_TABLIBNAME, luaopen_table}, {LUA_STRLIBNAME, luaopen_string},   {LUA_MATHLIBNAME, luaopen_math},
        {LUA_UTF8LIBNAME, luaopen_utf8},
    };
    for (const auto& [name, open] : libraries) {
        luaL_requiref(lua, name, open, 1);
        lua_pop(lua, 1);
    }

    lua_getglobal(lua, LUA_LOADLIBNAME);
    lua_newtable(lua);
    lua_pushlightuserdata(lua, &loader);
    lua_pushcclosure(lua, LoadModule, 1);
    lua_rawseti(lua, -2, 1);
    lua_setfield(lua, -2, "searchers");
    luaL_getsubtable(lua, LUA_REGISTRYINDEX, LUA_LOADED_TABLE); // or `require "package"` gives it out
    lua_pushnil(lua);
    lua_setfield(lua, -2, LUA_LOADLIBNAME);

    for (const char* name : {LUA_LOADLIBNAME, "load", "loadfile", "dofile"}) {
        lua_pushnil(lua);
        lua_setglobal(lua, name);
    }
    lua_pushcfunction(lua, Print);
    lua_setglobal(lua, "print");
}

void AddFunctions(lua_State* lua) {
    lua_pushglobaltable(lua);
    for (const auto& [name, functions] : ScriptFunctions::All()) {
        luaL_getsubtable(lua, -1, name.c_str());
        for (const ScriptFunction& function : functions) {
            lua_pushlightuserdata(lua, const_cast<ScriptFunction*>(&function));
            lua_pushcclosure(lua, CallFunction, 1);
            lua_setfield(lua, -2, function.name.c_str());
        }
        lua_pop(lua, 1);
    }
}

auto& Known() {
    static std::remove_cvref_t<decltype(ScriptFunctions::All())> known;
    return known;
}
}

ScriptFunctions::ScriptFunctions(std::string name, std::vector<ScriptFunction> functions) {
    Known().emplace_back(std::move(name), std::move(functions));
}
const std::vector<std::pair<std::string, std::vector<ScriptFunction>>>& ScriptFunctions::All() { return Known(); }

LuaEnvironment::LuaEnvironment(Loader loader) : m_loader(std::move(loader)), m_lua(luaL_newstate()) {
    if (!m_lua) throw std::bad_alloc();
    Guarded(m_lua, [this] {
        OpenLibraries(m_lua, m_loader);
        AddFunctions(m_lua);
    });
}
LuaEnvironment::~LuaEnvironment() { lua_close(m_lua); }

void LuaEnvironment::Run(std::string_view text, const std::string& name) {
    Guarded(m_lua, [&] {
        if (luaL_loadbufferx(m_lua, text.data(), text.size(), ("=" + name).c_str(), "t") != LUA_OK) lua_error(m_lua);
        lua_call(m_lua, 0, 0);
    });
}

bool LuaEnvironment::Call(std::string_view function, const Value::List& arguments) {
    bool isDefined = false;
    Guarded(m_lua, [&] {
        lua_pushglobaltable(m_lua);
        lua_pushlstring(m_lua, function.data(), function.size());
        isDefined = lua_rawget(m_lua, -2) == LUA_TFUNCTION;
        if (!isDefined) return;
        for (const Value& argument : arguments) Push(m_lua, argument);
        lua_call(m_lua, static_cast<int>(arguments.size()), 0);
    });
    return isDefined;
}
