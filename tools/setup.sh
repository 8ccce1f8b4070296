# Sourced by ./play and ./check: installs what is missing, then `build PRESET [--target NAME]` configures and builds.

missing_packages() {
    grep -v '^#' packages.txt | while read -r package; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || echo "$package"
    done
}

is_debian12() { command -v apt-get >/dev/null && grep -qs '^VERSION_ID="12"' /etc/os-release; }

list_packages() {
    echo "This is not Debian 12. Please install what corresponds to these packages, then start again:"
    grep -v '^#' packages.txt
    exit 1
}

install_packages() {
    if ! is_debian12; then
        command -v cmake >/dev/null && command -v ninja >/dev/null || list_packages
        return
    fi
    local missing as_root=""
    missing=$(missing_packages)
    [ -z "$missing" ] && return
    echo "Installing:" $missing
    [ "$(id -u)" = 0 ] || as_root=sudo
    $as_root apt-get update -qq
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends --no-remove $missing >/dev/null
}

build() {
    if ! cmake --preset "$1" >build/configure.log 2>&1; then
        cat build/configure.log
        is_debian12 || list_packages
        exit 1
    fi
    cmake --build --preset "$@"
}

mkdir -p build
install_packages
