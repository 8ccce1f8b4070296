#pragma once

/// How far one load has come that takes several frames.
struct LoadState {
    bool isDone = false;
    float progress = 0; // 0 to 1

    /// The one state of everything that is done already.
    static LoadState& CompleteState() {
        static LoadState state;
        return state = {true, 1};
    }

    /// Takes over how far a request has come, such as one to a web server.
    template<class Request> void UpdateProgress(const Request& request) {
        isDone = request.IsDone();
        progress = request.Progress();
    }
};
