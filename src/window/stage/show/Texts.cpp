/*
 * Mirrors each WorldText in a stage object and refreshes its properties every frame. Show stamps
 * the entry of each existing text with the frame number, and entries left with an older stamp are
 * then removed. Their roots are hidden and kept for reuse, so a new root is only made when none is
 * idle.
 */
#include "stage/show/Texts.h"

#include <QtCore/QUrl>

#include "objects/GameObject.h"
#include "show/Picture.h"
#include "stage/StageSpace.h"
#include "stage/show/PlacementCloserToCamera.h"

namespace Orvanta {

static QUrl UrlOf(const std::string& picture) {
    return picture.empty() ? QUrl() : QUrl::fromLocalFile(QString::fromStdString(FindPicturePath(picture)));
}

void Texts::Show(const Camera& camera) {
    ++_frame;
    for (WorldText* text : WorldText::All()) {
        ShownText& shown = _shown[text];
        shown.lastFrame = _frame;
        // The root may still be null after this. The entry then stays without one, and the next
        // frame tries again.
        if (!shown.root) shown.root = AcquireRoot();
        if (!shown.root) continue;
        QObject& root = *shown.root;
        const GameObject& object = text->Object();
        // The text is drawn closer to the camera than its object, so that the ground beside the object, such
        // as a wall, doesn't cover a part of the text.
        const PlacementCloserToCamera placement(
            camera, object.Position(), PlacementCloserToCamera::DistanceInFrontOfGround);
        // A flipped object has a negative scale, which mustn't make the height negative.
        const float lineHeight = text->Size * std::abs(object.Scale().y) * placement.Scale * StageUnits;
        root.setProperty("position", ToStage(placement.Position));
        root.setProperty("text", QString::fromStdString(text->Text));
        root.setProperty("picture", UrlOf(text->Picture));
        root.setProperty("color", ToStageColor(text->Tint));
        // A width of 6 at a size of 0.5 gives 12 line heights, whatever the object's scale.
        root.setProperty("maxWidthInLineHeights", text->Width / text->Size);
        root.setProperty("lineHeight", lineHeight);
        root.setProperty("outlined", text->Outlined);
    }
    ReleaseHiddenRoots();
}

std::unique_ptr<QObject> Texts::AcquireRoot() {
    if (_idleRoots.empty()) _idleRoots.push_back(_world.Add("StageText"));
    std::unique_ptr<QObject> root = std::move(_idleRoots.back());
    _idleRoots.pop_back();
    if (root) root->setProperty("visible", true);
    return root;
}

void Texts::ReleaseHiddenRoots() {
    for (auto entry = _shown.begin(); entry != _shown.end();) {
        auto& [root, lastFrame] = entry->second;
        const bool isShown = lastFrame == _frame;
        if (isShown) {
            ++entry;
            continue;
        }
        if (root) {
            // The key isn't dereferenced here, since its text may no longer exist.
            root->setProperty("visible", false);
            _idleRoots.push_back(std::move(root));
        }
        // Continues with the entry that erase returns, because the erased iterator is invalid.
        entry = _shown.erase(entry);
    }
}

}  // namespace Orvanta
