import Orvanta

ScreenFrame { animated: false }
