#pragma once
#include "client/ui/UIManager.h"

/// Short ways to windows, objects and their parts.
namespace ScenodePlus {
/// The open window of that class, else a closed one that is kept, else none.
template<class T> Ref<T> GetUI() {
    const Ref<T> open = UIManager::GetUI<T>();
    return open ? open : UIManager::GetHideUI<T>();
}

/// Throws for an index outside.
inline Scenode& GetChild(const Scenode& obj, int index) { return obj.Child(index); }
template<class T> Ref<T> GetChild(const Scenode& obj, int index) { return obj.Child(index).Get<T>(); }
/// By name at any depth, the nearest level first; none when there is nothing.
inline Ref<Scenode> GetChild(const Scenode& obj, std::string_view childName) { return obj.FindDeep(childName); }
template<class T> Ref<T> asC(const Scenode& obj) { return obj.Get<T>(); }
}
