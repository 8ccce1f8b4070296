#pragma once
#include "client/ui/ScreenWindow.h"

/// Covers the way to a window that takes a while, and opens it in the end.
///
///     LoadingWindow::OpenWindow<GetReadyWindow>([battle] { return battle->Progress(); }, "GuideUI");
class LoadingWindow : public ScreenWindow<LoadingWindow, class LoadingCtrl> {
public:
    /// How far it has come, from 0 to 1; asked once a frame. None once there is no more to come: if that is before 1,
    /// the screen stays until somebody closes it.
    using Progress = std::function<std::optional<float>()>;

    /// Without a camera's key the window opens where its template says.
    static Ref<LoadingWindow> OpenWindow(const std::string& target, const Progress& progress,
                                         const std::optional<std::string>& cameraKey = {});
    template<class Target>
    static Ref<LoadingWindow> OpenWindow(const Progress& progress, const std::optional<std::string>& cameraKey = {}) {
        return OpenWindow(TypeName<Target>(), progress, cameraKey);
    }

private:
    Routine EnterAnim() override { co_return; } // nobody is to see what changes behind it
};
