#pragma once

#include <functional>

namespace Orvanta {

// Resumes the tasks and routines of a peer at their places in the frame.
class TaskLoop {
public:
    void Resume() {}
    void ResumeAtEndOfFrame() {}
    void ResumeAfterContacts() {}
};

TaskLoop& Tasks();

}  // namespace Orvanta
