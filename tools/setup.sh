# Shared by ./play and ./test: installs what tools/packages.txt names and isn't here yet.
install_packages() {
    local missing=() package
    while read -r package; do
        [ -n "$package" ] || continue
        dpkg-query -W -f='${db:Status-Status}\n' "$package" 2>/dev/null | grep -qx installed || missing+=("$package")
    done <tools/packages.txt
    [ ${#missing[@]} -eq 0 ] && return
    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || { echo "Please install as root: ${missing[*]}" >&2; exit 1; }
        as_root=(sudo)
    fi
    echo "Installing: ${missing[*]}"
    "${as_root[@]}" apt-get update -qq
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build_in FOLDER TARGETS... -- CMAKE OPTIONS...
build_in() {
    local folder=$1 targets=() log
    shift
    while [ $# -gt 0 ] && [ "$1" != -- ]; do targets+=("$1"); shift; done
    [ $# -gt 0 ] && shift
    log=$(cmake -S . -B "$folder" -G Ninja -DUNITS=ON "$@" 2>&1) || { echo "$log" >&2; exit 1; }
    cmake --build "$folder" --target "${targets[@]}"
}
