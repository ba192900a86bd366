#include "stage/show/Texts.h"

#include <QtCore/QUrl>

#include "objects/GameObject.h"
#include "show/Picture.h"
#include "stage/StageSpace.h"
#include "stage/show/NearerPlace.h"

namespace Orvanta {

static QUrl UrlOf(const std::string& picture) {
    return picture.empty() ? QUrl() : QUrl::fromLocalFile(QString::fromStdString(FindPicture(picture)));
}

void Texts::Show(const Camera& camera) {
    ++_frame;
    for (WorldText* text : WorldText::All()) {
        Shown& shown = _shown[text];
        shown.frame = _frame;
        if (!shown.root) {
            if (_idle.empty()) _idle.push_back(_world.Add("StageText"));
            shown.root = std::move(_idle.back());
            _idle.pop_back();
            if (!shown.root) continue;
            shown.root->setProperty("visible", true);
        }
        const GameObject& object = text->Object();
        // Otherwise a wall beside the object would cover a part of the text.
        const NearerPlace place(camera, object.Position(), NearerPlace::PastGround);
        shown.root->setProperty("position", ToStage(place.At));
        shown.root->setProperty("text", QString::fromStdString(text->Text));
        shown.root->setProperty("picture", UrlOf(text->Picture));
        shown.root->setProperty("color", ToStage(text->Tint));
        shown.root->setProperty("lineWidth", text->Width / text->Size);
        shown.root->setProperty(
            "lineHeight", text->Size * std::abs(object.Scale().y) * place.Size * StageUnits);
        shown.root->setProperty("outlined", text->Outlined);
    }
    for (auto each = _shown.begin(); each != _shown.end();) {
        auto& [root, frame] = each->second;
        const bool gone = frame != _frame;
        if (gone && root) {
            root->setProperty("visible", false);
            _idle.push_back(std::move(root));
        }
        each = gone ? _shown.erase(each) : std::next(each);
    }
}

}  // namespace Orvanta
