#pragma once
#include "client/ui/ScreenWindow.h"

/// Covers the screen while another window is made ready, and opens that in the end.
///
///     LoadingWindow::OpenWindow<GetReadyWindow>([battle] { return battle->Progress(); }, "GuideUI");
class LoadingWindow : public ScreenWindow<LoadingWindow, class LoadingCtrl> {
public:
    /// How far it has come, from 0 to 1; asked once a frame. None when it comes no further: if that is before 1, this
    /// window stays until it is closed.
    using Progress = std::function<std::optional<float>()>;

    /// Without a camera's key the window opens where its template says.
    static Ref<LoadingWindow> OpenWindow(const std::string& target, const Progress& progress,
                                         const std::optional<std::string>& cameraKey = {});
    template<class Target>
    static Ref<LoadingWindow> OpenWindow(const Progress& progress, const std::optional<std::string>& cameraKey = {}) {
        return OpenWindow(TypeName<Target>(), progress, cameraKey);
    }

private:
    Routine EnterAnim() override { co_return; } // it covers at once what changes behind it
};
