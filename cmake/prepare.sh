# What ./run, ./test and ./format share: installing what is missing, configuring and building.

build_packages=(
    g++ cmake ninja-build ccache mold pkg-config python3 protobuf-compiler
    libsdl2-dev libsdl2-image-dev libfmt-dev nlohmann-json3-dev libicu-dev
    libcurl4-openssl-dev libssl-dev zlib1g-dev libzip-dev libasio-dev libprotobuf-dev libcpp-httplib-dev
    libgtest-dev libgmock-dev libbenchmark-dev
    libgles-dev libegl-dev libegl-mesa0 libgl1-mesa-dri libfreetype-dev libharfbuzz-dev
    fonts-inter fonts-materialdesignicons-webfont fonts-droid-fallback fonts-dejavu-core fonts-nanum fonts-tlwg-loma-otf
)

# Usage: install_packages PACKAGE...
install_packages() {
    local installed missing=()
    installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "$@" 2>/dev/null || true)
    for package in "$@"; do
        grep -qxF "installed $package" <<<"$installed" || missing+=("$package")
    done
    [[ ${#missing[@]} -eq 0 ]] && return
    echo "installing ${missing[*]}"
    local root=()
    [[ $(id -u) -eq 0 ]] || root=(sudo)
    "${root[@]}" apt-get update -qq
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# Usage: build PRESET TARGET...
# A terminal shows the progress on one line; a log gets only what the compiler has to say.
build() {
    install_packages "${build_packages[@]}"
    local preset=$1 folder=build/$1 progress=()
    shift
    [[ -t 1 ]] || progress=(--quiet)
    [[ $folder/build.ninja -nt CMakePresets.json ]] || cmake --preset "$preset" >/dev/null
    NINJA_STATUS='building %f of %t: ' cmake --build "$folder" --target "$@" -- "${progress[@]}"
}
