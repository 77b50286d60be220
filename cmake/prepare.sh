# For ./run and ./test: installs what is missing, configures, builds. Usage: build PRESET TARGET...

packages=(g++ cmake ninja-build ccache mold pkg-config python3 protobuf-compiler
    libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libfmt-dev nlohmann-json3-dev libcurl4-openssl-dev libssl-dev zlib1g-dev
    libzip-dev libasio-dev libicu-dev libprotobuf-dev libgtest-dev libgmock-dev libbenchmark-dev fonts-dejavu-core)

install_packages() {
    local missing=()
    for package in "${packages[@]}"; do
        [[ $(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null) == installed ]] || missing+=("$package")
    done
    [[ ${#missing[@]} -eq 0 ]] && return
    echo "installing ${missing[*]}"
    local root=()
    [[ $(id -u) -eq 0 ]] || root=(sudo)
    "${root[@]}" apt-get update -qq
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

build() {
    install_packages
    local preset=$1 folder=build/$1
    shift
    [[ -f $folder/build.ninja ]] || cmake --preset "$preset" >/dev/null
    cmake --build "$folder" --target "$@" -- --quiet
}
