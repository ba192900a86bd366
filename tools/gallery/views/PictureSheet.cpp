/*
 * Lists the files below the picture folder and creates one slot for each, with the picture and its
 * name.
 */
#include "core/Files.h"
#include "screens/Screen.h"

namespace Orvanta {

namespace {

class PictureSlot final : public View {
public:
    Image _picture;
    Text _name;
    BIND(_picture, _name)
};
REGISTER_COMPONENT(PictureSlot)

// Shows all pictures in content/pictures with their names.
class PictureSheet final : public Screen {
    Widget _slots;
    BIND(_slots)

    void OnCreated() override {
        const std::string folder = FolderNearProgram("content/pictures");
        for (const std::string& file : ListFilesBelow(folder)) {
            const PictureSlot& slot = View::Create<PictureSlot>(&_slots.Object());
            slot._picture.Set(PathBelow(folder, file));
            // Cuts the ending, so boat.png becomes boat. Without a dot, rfind returns npos and the
            // whole name is kept.
            slot._name.Set(file.substr(0, file.rfind('.')));
        }
    }
};
REGISTER_COMPONENT(PictureSheet)

}  // namespace

}  // namespace Orvanta
