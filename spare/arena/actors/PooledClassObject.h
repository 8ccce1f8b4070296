#pragma once
#include "engine/object/Ref.h"
#include <cstdint>

class PooledClassObject;

/// Takes back what it has handed out.
struct IObjPoolCtrl : Tracked {
    virtual void Release(PooledClassObject& obj) = 0;
};

/// An object that is used again and again. Its pool numbers the uses.
class PooledClassObject : public Tracked {
public:
    uint32_t usingSeq = 0; // of the present use; 0: nobody uses it
    Ref<IObjPoolCtrl> holder;

    virtual void OnUse() {}
    virtual void OnRelease() {}
    void Release() {
        if (!holder) return;
        OnRelease();
        holder->Release(*this);
    }
};

/// Means an object for as long as it is in the same use.
template<class T> class PoolObjHandle {
public:
    PoolObjHandle() = default;
    /// Empty when nobody uses the object.
    PoolObjHandle(T& obj) {
        if (obj.usingSeq == 0) return;
        m_handleObj = obj;
        Validate();
    }

    explicit operator bool() const { return m_handleObj && m_handleObj->usingSeq == m_handleSeq; }
    /// The object, in whichever use it is.
    const Ref<T>& handle() const { return m_handleObj; }
    T* operator->() const { return &*m_handleObj; }
    T& operator*() const { return *m_handleObj; }
    /// From now on the object's present use is meant.
    void Validate() { m_handleSeq = m_handleObj ? m_handleObj->usingSeq : 0; }
    void Release() { *this = {}; }
    bool operator==(const PoolObjHandle&) const = default;

private:
    uint32_t m_handleSeq = 0;
    Ref<T> m_handleObj;
};
