import Orvanta

ControlButton { picture: "jump"; control: "<Gamepad>/buttonSouth"; color: Look.good }
