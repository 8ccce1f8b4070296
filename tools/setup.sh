# Sourced by ./play, ./check and ./tour: installs what is missing, then `build PRESET [--target NAME]` configures and
# builds.

stop() {
    printf '%s\n' "$@" >&2
    exit 1
}

missing_packages() {
    grep -v '^#' packages.txt | while read -r package; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || echo "$package"
    done
}

is_debian12() { command -v apt-get >/dev/null && grep -qs '^VERSION_ID="12"' /etc/os-release; }

list_packages() {
    stop "This is not Debian 12. Please install what corresponds to these packages, then start again:" \
        "$(grep -v '^#' packages.txt)"
}

install_packages() {
    if ! is_debian12; then
        command -v cmake >/dev/null && command -v ninja >/dev/null || list_packages
        return
    fi
    local missing sudo="" by_hand
    missing=$(missing_packages | tr '\n' ' ')
    [ -z "$missing" ] && return
    by_hand="Please run this as root, then start again:
apt-get update && apt-get install --no-install-recommends $missing"
    [ "$(id -u)" = 0 ] || sudo=$(command -v sudo) || stop "Some packages are missing. $by_hand"
    echo "Installing: $missing"
    $sudo apt-get update -qq &&
        $sudo env DEBIAN_FRONTEND=noninteractive \
            apt-get install -y -qq --no-install-recommends --no-remove $missing >/dev/null ||
        stop "They could not be installed. $by_hand"
}

build() {
    local said fresh=()
    # A tree that was copied or moved still knows its old place.
    grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "build/$1/CMakeCache.txt" || fresh=(--fresh)
    if ! said=$(cmake "${fresh[@]}" --preset "$1" 2>&1); then
        echo "$said" >&2
        is_debian12 || list_packages
        exit 1
    fi
    cmake --build --preset "$@"
}

mkdir -p build 2>/dev/null && [ -w build ] ||
    stop "Nothing can be written to $PWD/build." "Please copy the game to a folder of your own, and start it there."
install_packages
