#pragma once
#include "engine/object/TypeName.h"
#include "engine/object/Value.h"
#include <map>
#include <memory>
#include <typeindex>

namespace practice {

/// What the server remembers of a player: described structs, one of each type, each made when it is first asked for.
///
///     struct Bag {
///         std::map<int, int> items;
///     };
///     DESCRIBE(Bag, items)
///
///     player.Of<Bag>().items[1003] += 2;
///
/// The file knows them by their names. A new field begins with its default in old files too.
class States {
public:
    template<class T> T& Of() {
        std::shared_ptr<State>& state = m_states[typeid(T)];
        if (!state) {
            const auto made = std::make_shared<StateOf<T>>();
            if (const Value* saved = m_file.Find(NameOf<T>())) Read(*saved, made->data);
            state = made;
        } else if (state.use_count() > 1) { // a snapshot shares it
            state = std::make_shared<StateOf<T>>(static_cast<const StateOf<T>&>(*state));
        }
        return static_cast<StateOf<T>&>(*state).data;
    }

    /// The struct's name, without what stands around it.
    template<class T> static std::string_view NameOf() {
        static const std::string name = TypeName<T>().substr(TypeName<T>().rfind(':') + 1);
        return name;
    }

protected:
    struct State {
        virtual ~State() = default;
        virtual void Write(Value& file) const = 0;
    };
    template<class T> struct StateOf : State {
        T data;
        void Write(Value& file) const override { file.Set(NameOf<T>(), ToValue(data)); }
    };

    std::map<std::type_index, std::shared_ptr<State>> m_states;
    Value m_file{Value::Map()}; // as it was read; states that nobody asks for stay there

    friend class World;
};
}
