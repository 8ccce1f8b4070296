#pragma once
#include "client/ui/ExpectedControls.h"
#include "engine/scene/Template.h"

/// The templates of cells, each loaded once. A cell names its own:
///
///     struct UIShop_item_nilc : UIBaseNilc {
///         static constexpr std::string_view NamePath = "Shop_item_nilc";
class UINilcManage {
public:
    template<class T> static std::shared_ptr<Template> GetGObjByN() {
        static_cast<void>(s_isExpected<T>);
        return GetRes(T::NamePath);
    }

private:
    /// Using a cell class also adds its template to those that a test checks.
    template<class T> static inline const bool s_isExpected = ExpectedControls::AddCell<T>(T::NamePath);
    static std::shared_ptr<Template> GetRes(std::string_view namePath);
};
