import Orvanta

ControlButton { picture: "skill"; control: "<Gamepad>/buttonEast"; color: Look.zuziru }
