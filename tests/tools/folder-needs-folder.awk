# Prints which folder includes which, as pairs for tsort, which reports circles. Includes that can't be read
# from the layer's root belong to a lower layer. The folders in `together` count as one.
BEGIN { FS = "\"" }
function place(folder) { return index("," together ",", "," folder ",") ? together : folder }
/^#include "/ && (getline line < $2) >= 0 {
    close($2)
    split(FILENAME, from, "/")
    split($2, to, "/")
    print place(from[1]), place(to[1])
}
