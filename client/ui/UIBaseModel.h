#pragma once
#include "client/messaging/NetDataManage.h"
#include <stdexcept>

/// What a screen shows. Any number of changes come to one redrawing, in the next frame in which the screen is open.
///
///     struct ShopModel : UIBaseModel {
///         Shown<int> tab{this, 1};
///         Received<GCShopInfoBuf> shop;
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
        m_isNew = true;
        return m_value;
    }
    /// Whether it was set since the view last asked: for what moves or plays only then.
    bool IsNew() const { return std::exchange(m_isNew, false); }

    operator const T&() const { return m_value; }
    const T& operator*() const { return m_value; }
    const T* operator->() const { return &m_value; }

private:
    UIBaseModel* m_model;
    T m_value;
    mutable bool m_isNew = true;
};

/// The newest message of its type that the server has sent. There may be none yet, and reading it then throws.
template<class T> struct Received {
    explicit operator bool() const { return NetDataManage::Get<T>() != nullptr; }
    const T& operator*() const {
        const std::shared_ptr<const T> message = NetDataManage::Get<T>(); // which stays stored
        if (!message) throw std::runtime_error("the server has not sent what the screen shows");
        return *message;
    }
    const T* operator->() const { return &**this; }
};
