#pragma once
#include "engine/object/Service.h"
#include <memory>
#include <type_traits>
#include <vector>

/// Base of objects that are told when a pool hands them out or takes them back.
struct IHeapObjectInterface {
    virtual ~IHeapObjectInterface() = default;
    virtual void OnInit() {} // once, when it is made
    virtual void OnPop() {}
    virtual void OnPush() {}
};

/// Keeps plain objects that are needed again and again.
template<class T> class HeapObjectPool {
public:
    /// A parked object, else a new one.
    static std::unique_ptr<T> GetObject() {
        std::unique_ptr<T> object;
        if (Stack& stack = Service<Stack>(); !stack.objects.empty()) {
            object = std::move(stack.objects.back());
            stack.objects.pop_back();
        } else {
            object = std::make_unique<T>();
            if constexpr (Listens) object->OnInit();
        }
        if constexpr (Listens) object->OnPop();
        return object;
    }
    static void PutObject(std::unique_ptr<T> object) {
        if constexpr (Listens) object->OnPush();
        Service<Stack>().objects.push_back(std::move(object));
    }
    static size_t GetCount() { return Service<Stack>().objects.size(); }

private:
    static constexpr bool Listens = std::is_base_of_v<IHeapObjectInterface, T>;
    struct Stack {
        std::vector<std::unique_ptr<T>> objects;
    };
};
