import Orvanta

ScreenFrame {}
