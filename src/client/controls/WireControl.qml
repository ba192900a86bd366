import Orvanta

ControlButton { picture: "wire"; control: "<Gamepad>/buttonNorth"; color: Look.primary }
