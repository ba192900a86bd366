# Pairs for tsort, which names those that go in a circle. What isn't found from the layer's root is of a layer below. The folders that
# `together` names are as one.
BEGIN { FS = "\"" }
function place(folder) { return index("," together ",", "," folder ",") ? together : folder }
/^#include "/ && (getline line < $2) >= 0 {
    close($2)
    split(FILENAME, from, "/")
    split($2, to, "/")
    print place(from[1]), place(to[1])
}
