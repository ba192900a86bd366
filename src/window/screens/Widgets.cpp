/*
 * Implements the typed handles through which game code reads and changes the controls of a screen.
 * A handle keeps no state here: a call looks up the QML item behind it, casts it to the area type
 * that does the work, and forwards to it. Text and images have no such area type in this code and
 * are driven through QML properties by name. If the lookup gives null, setters do nothing, getters
 * return an empty or zero value, and callback getters return a shared dummy list.
 */
#include "screens/Widgets.h"

#include <QtCore/QRegularExpression>
#include <QtGui/QImage>

#include "app/ScreenPoints.h"
#include "app/ToQt.h"
#include "core/Files.h"
#include "screens/Markup.h"
#include "screens/items/ChoiceArea.h"
#include "screens/items/Element.h"
#include "screens/items/InputArea.h"
#include "screens/items/KeyFocus.h"
#include "screens/items/ScrollArea.h"
#include "screens/items/SliderArea.h"
#include "screens/items/ToggleArea.h"

namespace Orvanta {

namespace {

// Also finds properties that are declared in QML, since the meta-object of an item includes them.
// The index is -1 if there is no such property.
bool Declares(const QQuickItem& item, const char* property) {
    return item.metaObject()->indexOfProperty(property) >= 0;
}

// The values of Qt's enum Text::TextFormat.
constexpr int PlainText = 0, RichText = 1, StyledText = 4;

// Returns callbacks that are never called. Functions such as Button::Clicked return them if the widget is
// null, so that game code can add callbacks without checking the widget.
template <class... Arguments>
Callbacks<Arguments...>& UnusedCallbacks() {
    // There is one list for each combination of argument types, shared by all null widgets. It is
    // static so that the returned reference stays valid, and it is cleared on each request so that
    // callbacks added to null widgets don't pile up.
    static Callbacks<Arguments...> unused;
    unused.Clear();
    return unused;
}

}  // namespace

// The cast also succeeds for classes derived from ButtonArea, so the item of a dropdown, a
// ChoiceArea, fits a Button too.
bool Button::Fits(const QQuickItem& item) {
    return qobject_cast<const ButtonArea*>(&item);
}
// The list belongs to the item, and Element clears it when the object is destroyed. So the
// reference must not be kept longer than the item.
Callbacks<>& Button::Clicked() const {
    ButtonArea* area = As<ButtonArea>();
    return area ? area->Clicked : UnusedCallbacks();
}

void Button::Focus() const {
    // The namespace is needed, because inside this class the plain name Focus means this method.
    if (ButtonArea* area = As<ButtonArea>()) Orvanta::Focus().MoveTo(*area);
}

bool Toggle::Fits(const QQuickItem& item) {
    return qobject_cast<const ToggleArea*>(&item);
}
bool Toggle::IsOn() const {
    const ToggleArea* area = As<ToggleArea>();
    return area && area->On();
}
void Toggle::SetOn(bool on) const {
    if (ToggleArea* area = As<ToggleArea>()) area->SetOn(on);
}
void Toggle::SetOnSilently(bool on) const {
    if (ToggleArea* area = As<ToggleArea>()) area->SetOnSilently(on);
}
Callbacks<bool>& Toggle::Changed() const {
    ToggleArea* area = As<ToggleArea>();
    return area ? area->Changed : UnusedCallbacks<bool>();
}

bool ToggleGroup::Fits(const QQuickItem& item) {
    return qobject_cast<const ToggleSet*>(&item);
}
// Toggles whose item has no Element are left out, since a handle needs the scene object.
std::vector<Toggle> ToggleGroup::Toggles() const {
    std::vector<Toggle> toggles;
    if (const ToggleSet* set = As<ToggleSet>())
        for (const ToggleArea* area : set->Toggles())
            if (const Element* element = Element::Of(area)) toggles.emplace_back(element->Object());
    return toggles;
}
// Builds the list of toggles anew on each call and returns the first one that is on.
Toggle ToggleGroup::Selected() const {
    for (const Toggle& toggle : Toggles())
        if (toggle.IsOn()) return toggle;
    return {};
}
void ToggleGroup::SetCanAllBeOff(bool canAllBeOff) const {
    if (ToggleSet* set = As<ToggleSet>()) set->CanAllBeOff = canAllBeOff;
}

bool Slider::Fits(const QQuickItem& item) {
    return qobject_cast<const SliderArea*>(&item);
}
float Slider::Value() const {
    const SliderArea* area = As<SliderArea>();
    return area ? float(area->Value()) : 0;
}
void Slider::SetValue(float value) const {
    if (SliderArea* area = As<SliderArea>()) area->SetValue(value);
}
void Slider::SetValueSilently(float value) const {
    if (SliderArea* area = As<SliderArea>()) area->SetValueSilently(value);
}
Callbacks<float>& Slider::Changed() const {
    SliderArea* area = As<SliderArea>();
    return area ? area->Changed : UnusedCallbacks<float>();
}

// Checks for a property instead of a class, so other items that declare `text` fit as well.
bool Text::Fits(const QQuickItem& item) {
    return Declares(item, "text");
}
// Keeps each option of the command line, such as "--open", in one line. Otherwise, Qt could break the line
// after the hyphens.
static QString WithWholeOptions(QString text) {
    // Matches two hyphens only at the start of the text or after white space, and only if a word
    // character follows. So "--open" gets the joiner, but "a--b" and "-- b" stay as they are.
    static const QRegularExpression hyphensOfOption(R"((?<!\S)--(?=\w))");
    return text.replace(hyphensOfOption, QStringLiteral("--\u2060"));  // an invisible word joiner
}
void Text::Set(std::string_view text) const {
    QQuickItem* item = Item();
    if (!item) return;
    if (!HasTags(text)) {
        // The format is set before the text, so that the new text isn't interpreted by the rules
        // of the previous format.
        item->setProperty("textFormat", PlainText);
        item->setProperty("text", WithWholeOptions(ToQt(text)));
        return;
    }
    // Only RichText supports sizes in pixels. But it can't shorten a text that is too long for its item.
    const bool needsRichText = text.find("<size=") != text.npos;
    item->setProperty("textFormat", needsRichText ? RichText : StyledText);
    item->setProperty("text", WithWholeOptions(ToQt(TagsToHtml(text))));
    // By default, Qt's text takes clicks for its links, and a button around it wouldn't get them. Here, game
    // code opens the links instead, with LinkAt.
    item->setAcceptedMouseButtons(Qt::NoButton);
}
std::string Text::LinkAt(Vector2 screenPoint) const {
    QQuickItem* item = Item();
    if (!item) return {};
    const QPointF point = ToItem(*item, screenPoint);
    // Stays empty if the item has no function linkAt or if there is no link at the point.
    QString address;
    QMetaObject::invokeMethod(
        item, "linkAt", Q_RETURN_ARG(QString, address), Q_ARG(qreal, point.x()), Q_ARG(qreal, point.y()));
    return address.toStdString();
}
void Text::SetPlainText(std::string_view name) const {
    QQuickItem* item = Item();
    if (!item) return;
    // This must come before the removal of control characters, which include line breaks and tabs.
    // It turns them into spaces first, so "A\nB" becomes "A B" and not "AB".
    QString line = ToQt(name).simplified();
    line.removeIf([](QChar letter) { return letter.category() == QChar::Other_Control; });
    item->setProperty("textFormat", PlainText);
    item->setProperty("text", line);
}
std::string Text::Get() const {
    return Setting("text");
}

bool Image::Fits(const QQuickItem& item) {
    return Declares(item, "source");
}
void Image::Set(std::string_view path) const {
    if (QQuickItem* item = Item())
        item->setProperty("source", path.empty() ? QUrl() : QUrl::fromLocalFile(ToQt(path)));
}
void Image::ShowLatestVersionOf(const std::string& path) const {
    QQuickItem* item = Item();
    if (!item) return;
    QUrl source;
    // A time of 0 stands for a missing file. The source then stays an empty URL, which clears the
    // image.
    const int64_t fileTime = FileTime(path);
    const bool fileExists = fileTime != 0;
    if (fileExists) {
        source = QUrl::fromLocalFile(ToQt(path));
        // Qt caches images by their URL, so a changed file needs another one.
        source.setFragment(QString::number(fileTime));
    }
    item->setProperty("source", source);
}
// Only a local file has a path here: after SetBytes, the source is a data URL and the result is
// empty. The fragment that ShowLatestVersionOf adds is not part of the path.
std::string Image::Get() const {
    return *this ? Item()->property("source").toUrl().toLocalFile().toStdString() : std::string();
}

void Image::SetBytes(std::string_view png) const {
    // The whole image is put into the URL as text, which takes about a third more space than the
    // bytes.
    const QByteArray base64 = QByteArray(png.data(), qsizetype(png.size())).toBase64();
    if (QQuickItem* item = Item()) item->setProperty("source", QUrl("data:image/png;base64," + base64));
}

// Loads an image file. Keeps the last image in memory, since a colour picker asks for the same one often.
static const QImage& LoadCachedImage(const std::string& path) {
    static std::string cachedPath;
    static QImage cachedImage;
    if (path != cachedPath) {
        cachedPath = path;
        cachedImage = QImage(QString::fromStdString(path));
    }
    return cachedImage;
}

Color Image::ColorAt(Vector2 relativePosition) const {
    const QImage& image = LoadCachedImage(Get());
    // This is the case if the image has no file, such as after SetBytes, or if the file can't be
    // read.
    if (image.isNull()) return {};

    // Interpolates between the centres of the four closest pixels.
    const int lastColumn = image.width() - 1, lastRow = image.height() - 1;
    // Pixel centres lie at half steps, hence the 0.5. With a width of 4, a position of 0.5 gives
    // 1.5, halfway between columns 1 and 2. Positions 0 and 1 give -0.5 and 3.5, which are clamped
    // to 0 and 3.
    const float x = std::clamp(relativePosition.x * float(image.width()) - 0.5f, 0.f, float(lastColumn));
    // Image rows are counted from the top, but the given position from the bottom.
    const float fromTop = 1 - relativePosition.y;
    const float y = std::clamp(fromTop * float(image.height()) - 0.5f, 0.f, float(lastRow));
    const int left = int(x), top = int(y);
    // In the last column or row, both neighbours are the same pixel, so nothing beyond the image
    // is read.
    const int right = std::min(left + 1, lastColumn), bottom = std::min(top + 1, lastRow);
    const auto pixel = [&image](int column, int row) {
        const QColor color = image.pixelColor(column, row);
        return Color{float(color.redF()), float(color.greenF()), float(color.blueF()), float(color.alphaF())};
    };
    // The fraction is the weight of the right pixel: for x = 1.5 it is 0.5. The rows are blended
    // in the same way afterwards.
    const Color above = Lerp(pixel(left, top), pixel(right, top), x - float(left));
    const Color below = Lerp(pixel(left, bottom), pixel(right, bottom), x - float(left));
    return Lerp(above, below, y - float(top));
}

bool Input::Fits(const QQuickItem& item) {
    return qobject_cast<const InputArea*>(&item);
}
std::string Input::Get() const {
    const InputArea* area = As<InputArea>();
    return area ? area->Text().toStdString() : std::string();
}
void Input::Set(std::string_view text) const {
    if (InputArea* area = As<InputArea>()) area->SetText(ToQt(text));
}
void Input::SetSilently(std::string_view text) const {
    if (InputArea* area = As<InputArea>()) area->SetTextSilently(ToQt(text));
}
void Input::SetMaxLength(int characters) const {
    // Set by name, so it only has an effect if the item declares `maxLength`.
    if (QQuickItem* item = Item()) item->setProperty("maxLength", characters);
}
void Input::Focus() const {
    // This only emits a signal. The focus moves when a handler connected to it reacts.
    if (InputArea* area = As<InputArea>()) Q_EMIT area->focusRequested();
}
Callbacks<const std::string&>& Input::Changed() const {
    InputArea* area = As<InputArea>();
    return area ? area->Changed : UnusedCallbacks<const std::string&>();
}
Callbacks<const std::string&>& Input::Ended() const {
    InputArea* area = As<InputArea>();
    return area ? area->Ended : UnusedCallbacks<const std::string&>();
}

bool ScrollView::Fits(const QQuickItem& item) {
    return qobject_cast<const ScrollArea*>(&item);
}
Vector2 ScrollView::ContentSize() const {
    const ScrollArea* area = As<ScrollArea>();
    return area ? Vector2{float(area->ContentWidth()), float(area->ContentHeight())} : Vector2{};
}
void ScrollView::SetContentSize(Vector2 size) const {
    ScrollArea* area = As<ScrollArea>();
    if (!area) return;
    area->SetContentWidth(size.x);
    area->SetContentHeight(size.y);
}
// The horizontal sign is opposite to that of the area's offset, while the vertical one is the
// same: an offset of (40, 300) is the position (-40, 300). SetContentPosition must mirror this, so
// that a position that is read and set again stays the same.
Vector2 ScrollView::ContentPosition() const {
    const ScrollArea* area = As<ScrollArea>();
    return area ? Vector2{float(-area->Offset().x()), float(area->Offset().y())} : Vector2{};
}
void ScrollView::SetContentPosition(Vector2 position) const {
    if (ScrollArea* area = As<ScrollArea>()) area->SetOffset({-position.x, position.y});
}
Vector2 ScrollView::RelativePosition() const {
    const ScrollArea* area = As<ScrollArea>();
    return area ? area->RelativePosition() : Vector2{};
}
void ScrollView::SetRelativePosition(Vector2 position) const {
    // OffsetAt converts the relative position to an offset, so this takes the same path as
    // SetContentPosition.
    if (ScrollArea* area = As<ScrollArea>()) area->SetOffset(area->OffsetAt(position));
}
void ScrollView::SetRelativePositionSilently(Vector2 position) const {
    if (ScrollArea* area = As<ScrollArea>()) area->SetOffsetSilently(area->OffsetAt(position));
}
Callbacks<Vector2>& ScrollView::Changed() const {
    ScrollArea* area = As<ScrollArea>();
    return area ? area->Changed : UnusedCallbacks<Vector2>();
}
void ScrollView::Stop() const {
    if (ScrollArea* area = As<ScrollArea>()) area->Stop();
}
// Returns a copy. To change a single setting, change the copy and pass it to SetMovement, which
// replaces all settings.
ScrollMovement ScrollView::Movement() const {
    const ScrollArea* area = As<ScrollArea>();
    return area ? area->Movement : ScrollMovement{};
}
void ScrollView::SetMovement(const ScrollMovement& movement) const {
    if (ScrollArea* area = As<ScrollArea>()) area->Movement = movement;
}

bool Dropdown::Fits(const QQuickItem& item) {
    return qobject_cast<const ChoiceArea*>(&item);
}
std::vector<std::string> Dropdown::Options() const {
    std::vector<std::string> options;
    if (const ChoiceArea* area = As<ChoiceArea>())
        for (const QString& option : area->Options()) options.push_back(option.toStdString());
    return options;
}
void Dropdown::SetOptions(const std::vector<std::string>& options) const {
    QStringList list;
    for (const std::string& option : options) list.push_back(QString::fromStdString(option));
    // An equal list changes nothing. Otherwise the value is limited to the new list: if it was 4
    // and three options are left, it becomes 2 and Changed() is called.
    if (ChoiceArea* area = As<ChoiceArea>()) area->SetOptions(list);
}
int Dropdown::Value() const {
    const ChoiceArea* area = As<ChoiceArea>();
    // The 0 for a null widget is also the index of the first option, so the result doesn't tell
    // them apart.
    return area ? area->Value() : 0;
}
void Dropdown::SetValue(int option) const {
    // Once the item is loaded, the index is clamped: with three options, 9 selects option 2.
    // Without options, it becomes 0.
    if (ChoiceArea* area = As<ChoiceArea>()) area->SetValue(option);
}
void Dropdown::SetValueSilently(int option) const {
    // Skips only the callbacks of Changed(). The QML signal valueChanged is still emitted, so
    // bindings to the value are updated.
    if (ChoiceArea* area = As<ChoiceArea>()) area->SetValueSilently(option);
}
Callbacks<int>& Dropdown::Changed() const {
    ChoiceArea* area = As<ChoiceArea>();
    return area ? area->Changed : UnusedCallbacks<int>();
}

}  // namespace Orvanta
