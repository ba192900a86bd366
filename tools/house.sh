# What ./play and ./check share. Sourced, from the project's folder.

fail() {
    echo "$@" >&2
    exit 1
}

install_missing() {
    local wanted missing=()
    mapfile -t wanted < <(sed 's/#.*//' packages.txt "$@" | xargs -n1)
    command -v dpkg-query >/dev/null || fail "Not a Debian system. Install by hand: ${wanted[*]}"
    mapfile -t missing < <(comm -13 \
        <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' "${wanted[@]}" 2>/dev/null | sed -n 's/^ii //p' | sort) \
        <(printf '%s\n' "${wanted[@]}" | sort))
    [ ${#missing[@]} -eq 0 ] && return

    echo "Installing ${missing[*]}"
    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || fail "Missing: ${missing[*]}. Install them, or run this as root."
        as_root=(sudo)
    fi
    local log
    log=$(mktemp)
    { "${as_root[@]}" apt-get update -q &&
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qy "${missing[@]}"; } >"$log" 2>&1 ||
        { tail -n 20 "$log" >&2; fail "Could not install ${missing[*]}"; }
    rm -f "$log"
}

# Builds a preset, all of it or only the named targets, and speaks up only if it has something to do.
build() {
    local preset=$1 log=build/$1.log
    shift
    mkdir -p build
    if [ ! -f "build/$preset/build.ninja" ]; then
        cmake --preset "$preset" >"$log" 2>&1 || { cat "$log" >&2; fail "Configuring '$preset' failed"; }
    fi
    cmake --build "build/$preset" ${1:+--target "$@"} >"$log" 2>&1 || {
        grep -vE '^(-- |\[[0-9]+/[0-9]+\] (Building|Linking|Re-)|[^ ]*cmake -E env CCACHE)' "$log" | head -n 100 >&2
        fail "Building '$preset' failed; the whole log is $log"
    }
}
