# Reports classes with the same full name in two files. The linker would mix them up without a warning.
# Expects sources that clang-format has formatted.

FNR == 1 { depth = 0 }
/^namespace .*\{$/ { around[++depth] = $2 }  # "{" if it has no name; such classes can't be mixed up
/^}  \/\/ namespace/ { --depth }

/^(class|struct) [A-Za-z0-9_]+( final)? [:{]/ {
    name = $2
    for (i = depth; i > 0; --i) {
        if (around[i] == "{") next
        name = around[i] "::" name
    }
    if (name in first && first[name] != FILENAME) {
        print FILENAME ":" FNR ": " name " is already in " first[name]
        found = 1
    }
    first[name] = FILENAME
}
END { exit found }
