# Functions for ./play, ./check and the scripts in tools. Source this file from the project's folder.

fail() {
    echo "$@" >&2
    exit 1
}

# alone KIND COMMAND...: runs a command when no other command of the same kind is running in this clone.
alone() {
    local kind=$1
    shift
    mkdir -p build
    {
        flock --nonblock 9 || {
            echo "Waiting for another ./play or ./check in this folder"
            flock 9
        }
        "$@" 9>&- # without the lock, because a background process that the command leaves behind would keep it
    } 9>"build/$kind.lock"
}

install_missing() {
    local wanted missing=()
    mapfile -t wanted < <(sed 's/#.*//' packages.txt "$@" | xargs -n1)
    command -v dpkg-query >/dev/null || fail "Not a Debian system. Install by hand: ${wanted[*]}"
    mapfile -t missing < <(comm -13 \
        <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' "${wanted[@]}" 2>/dev/null | sed -n 's/^ii //p' | sort) \
        <(printf '%s\n' "${wanted[@]}" | sort))
    [ ${#missing[@]} -eq 0 ] || alone install install_packages "${missing[@]}"
}

install_packages() {
    echo "Installing $*"
    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || fail "Missing: $*. Install them, or run this as root."
        as_root=(sudo)
    fi
    local log
    log=$(mktemp)
    { "${as_root[@]}" apt-get update -q &&
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qy "$@"; } >"$log" 2>&1 ||
        { tail -n 20 "$log" >&2; fail "Could not install $*"; }
    rm -f "$log"
}

# draw_maps FOLDER:FOLDER...: compiles the maps of content folders whose drawings have changed. Build the game
# first, because this needs its `mapc`.
draw_maps() {
    local folders folder made mapc=build/play/tools/mapc/mapc
    IFS=: read -ra folders <<<"$1"
    for folder in "${folders[@]}"; do
        made=$folder/official-maps
        compgen -G "$folder/maps/*.txt" >/dev/null || continue
        [ ! -d "$made" ] || [ -n "$(find "$folder/maps" "$folder/themes" $mapc -newer "$made" -print -quit 2>/dev/null)" ] || continue
        rm -rf "$made.new"
        ORVANTA_CONTENT=$1 $mapc "$made.new" "$folder"/maps/*.txt || fail "The maps in $folder can't be made like that"
        rm -rf "$made"
        mv "$made.new" "$made"
    done
}

# build PRESET [TARGET...]: builds a preset or some of its targets. Prints only failures.
build() {
    alone "$1" build_preset "$@"
}

build_preset() {
    local preset=$1 log=build/$1.log
    shift
    if [ ! -f "build/$preset/build.ninja" ]; then
        cmake --preset "$preset" >"$log" 2>&1 || { cat "$log" >&2; fail "Configuring '$preset' failed"; }
    fi
    cmake --build "build/$preset" ${1:+--target "$@"} >"$log" 2>&1 || {
        grep -vE '^(-- |\[[0-9]+/[0-9]+\] (Building|Linking|Re-)|[^ ]*cmake -E env CCACHE|: && )' "$log" | head -n 100 >&2
        fail "Building '$preset' failed; the whole log is $log"
    }
}
