#pragma once
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "engine/object/TypeName.h"
#include <memory>
#include <vector>

/// Objects that wait for their next use. It never lets one go.
template<class T> class ReferencePool {
public:
    std::shared_ptr<T> Get() {
        ++overflowTimes;
        if (m_stack.empty()) {
            ++createTimes;
            return std::make_shared<T>();
        }
        std::shared_ptr<T> element = std::move(m_stack.back());
        m_stack.pop_back();
        return element;
    }
    /// Notices only the second return of the one that came last.
    void Release(std::shared_ptr<T> element) {
        if (!m_stack.empty() && m_stack.back() == element) {
            Log::Error("Internal error.element is already released");
            return;
        }
        --overflowTimes;
        m_stack.push_back(std::move(element));
    }

    int createTimes = 0;
    int overflowTimes = 0; // handed out and not returned

private:
    std::vector<std::shared_ptr<T>> m_stack;
};

/// Base of the objects that wait in the pool of their class.
template<class T> class ReferenceObject {
public:
    virtual ~ReferenceObject() = default;
    /// Makes it as good as new.
    virtual void CleanUp() = 0;
    virtual void CopyFrom(const T& from) = 0;

    static std::shared_ptr<T> Get() { return References().Get(); }
    static void Release(std::shared_ptr<T> data) {
        data->CleanUp();
        References().Release(std::move(data));
    }
    /// Tells the log how the pool stands.
    static void InspectPool() {
        const ReferencePool<T>& pool = References();
        Log::Write(pool.overflowTimes != 0 ? LogLevel::Warning : LogLevel::Info, "type = ", TypeName<T>(),
                   " createTimes = ", pool.createTimes, " overflowTimes = ", pool.overflowTimes);
    }

private:
    static ReferencePool<T>& References() { return Service<ReferencePool<T>>(); }
};
