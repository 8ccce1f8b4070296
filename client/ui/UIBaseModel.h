#pragma once
#include "client/messaging/NetDataManage.h"
#include <stdexcept>

/// What a screen shows. Any number of changes come to one redrawing, in the next frame in which the screen is open.
///
///     struct ShopModel : UIBaseModel {
///         Shown<int> tab{this, 1};
///         Received<GCShopInfoBuf> shop{this};
///     };
struct UIBaseModel {
    UIBaseModel() = default;
    UIBaseModel(const UIBaseModel&) = delete; // its fields know it
    UIBaseModel& operator=(const UIBaseModel&) = delete;

    void MakeDirty() { MakeDirtyFlag = true; }

    bool isOpen = false;
    bool MakeDirtyFlag = false;
};

/// A value that the screen shows. Every change redraws the screen.
template<class T> class Shown {
public:
    explicit Shown(UIBaseModel* model, T value = {}) : m_model(model), m_value(std::move(value)) {}
    Shown(const Shown&) = delete;
    Shown& operator=(const Shown& other) { return *this = other.m_value; }
    Shown& operator=(T value) {
        Edit() = std::move(value);
        return *this;
    }
    /// To change it in place.
    T& Edit() {
        m_model->MakeDirty();
        return m_value;
    }

    operator const T&() const { return m_value; }
    const T& operator*() const { return m_value; }
    const T* operator->() const { return &m_value; }

private:
    UIBaseModel* m_model;
    T m_value;
};

/// The newest message of its type that the server has sent; a new one redraws the screen. There may be none yet, and
/// reading it then throws.
template<class T> class Received : private Tracked {
public:
    explicit Received(UIBaseModel* model) : m_message(NetDataManage::Get<T>()) {
        NetDataManage::Changed<T>().AddFor(Ref<const Tracked>(this), [this, model] {
            m_message = NetDataManage::Get<T>();
            model->MakeDirty();
        });
    }
    Received(const Received&) = delete;
    Received& operator=(const Received&) = delete;

    explicit operator bool() const { return m_message != nullptr; }
    const T& operator*() const {
        if (!m_message) throw std::runtime_error("the server has not sent what the screen shows");
        return *m_message;
    }
    const T* operator->() const { return &**this; }

private:
    std::shared_ptr<const T> m_message;
};
