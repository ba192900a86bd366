# Pairs for tsort, which names those that go in a circle. What isn't found from the layer's root is of a layer below.
BEGIN { FS = "\"" }
/^#include "/ && (getline line < $2) >= 0 {
    close($2)
    split(FILENAME, from, "/")
    split($2, to, "/")
    print from[1], to[1]
}
