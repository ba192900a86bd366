#pragma once

#include "core/Files.h"
#include "platform/tasks/TaskTest.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {

// A task test with an empty data folder.
class MapFilesTest : public TaskTest {
protected:
    MapFilesTest() { SetDataFolder(FreshFolder()); }

    // Runs frames until the task is done. Returns "done" or the text of its exception.
    template <class T>
    static std::string Outcome(const Task<T>& task) {
        for (int frame = 0; frame < 5000 && !task.Done(); ++frame) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the web server uses real time
        }
        if (!task.Done()) return "never ended";
        try {
            task.Result();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "done";
    }
};

}  // namespace Orvanta
