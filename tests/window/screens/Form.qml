import QtQuick
import Orvanta

// A form with a text field, a dropdown list and two buttons.
ScreenFrame {
    takesKeys: true
    TextField { objectName: "_name"; x: 400; y: 100; width: 600 }
    DropdownBox { objectName: "_colour"; x: 400; y: 300; width: 600; options: ["Red", "Green", "Blue"] }
    PushButton { objectName: "_cancel"; x: 400; y: 900 }
    PushButton { objectName: "_send"; x: 800; y: 900; preferred: true }
}
