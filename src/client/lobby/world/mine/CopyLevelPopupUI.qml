import QtQuick
import Orvanta

LevelNamePopup {
    title: Words.map_copy_title
    confirm: Words.map_copy
}
