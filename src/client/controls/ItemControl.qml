import Orvanta

ControlButton { picture: "item"; control: "<Gamepad>/buttonWest"; color: Look.dozavi }
