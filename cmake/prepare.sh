# What ./run, ./test and ./format share: installing what is missing, configuring and building.

build_packages=(
    g++ cmake ninja-build ccache mold pkg-config python3 protobuf-compiler
    libsdl2-dev libsdl2-image-dev libx11-dev libxkbcommon-dev libfmt-dev nlohmann-json3-dev libicu-dev
    libcurl4-openssl-dev libssl-dev zlib1g-dev libzip-dev libasio-dev libprotobuf-dev libcpp-httplib-dev
    libgtest-dev libgmock-dev libbenchmark-dev
    libgles-dev libegl-dev libegl-mesa0 libgl1-mesa-dri libdecor-0-plugin-1-cairo
    libfreetype-dev libharfbuzz-dev libfontconfig-dev
    fonts-inter fonts-materialdesignicons-webfont fonts-noto-cjk fonts-dejavu-core fonts-tlwg-loma-otf
)

# Usage: install_packages PACKAGE...
# Installs nothing on a system without apt-get.
install_packages() {
    command -v apt-get >/dev/null || return 0
    local installed missing=()
    installed=$(dpkg-query -W -f='<${db:Status-Status} ${Package}>' "$@" 2>/dev/null || true)
    for package in "$@"; do
        [[ $installed == *"<installed $package>"* ]] || missing+=("$package")
    done
    [[ ${#missing[@]} -eq 0 ]] && return
    echo "installing ${missing[*]}"
    local root=()
    [[ $(id -u) -eq 0 ]] || root=(sudo)
    # One broken package source makes the update fail. The others may have all that is needed, so the installation is
    # tried all the same. Both wait up to five minutes for the system's own updates, which often run after a start:
    # apt-get itself would wait only for one of the three locks that these take.
    "${root[@]}" sh -c 'apt() {
            for try in $(seq 60); do
                messages=$(LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 >/dev/null) && return
                case $messages in *"Could not get lock"*) sleep 5 ;; *) break ;; esac
            done
            echo "$messages" >&2
            return 1
        }
        apt update
        apt install -y --no-install-recommends "$@"' \
        sh "${missing[@]}" && return
    cat >&2 <<END

These packages could not be installed. Please run this as root, then try again:
apt-get install --no-install-recommends ${missing[*]}
END
    return 1
}

# Usage: library_versions PRESET
# Prints the versions of the libraries that a build made now would need, such as libfmt.so.11.
library_versions() {
    sed -n 's/^pkgcfg_lib_.*:FILEPATH=//p' "build/$1/CMakeCache.txt" | xargs readelf --dynamic |
        sed -n 's/.*(SONAME).*\[\(.*\)\]/\1/p'
    # Debian 12 has no asio.pc, and one missing file would hide the other's version.
    pkg-config --modversion nlohmann_json
    pkg-config --modversion asio
} 2>/dev/null

# Usage: configure PRESET
configure() {
    # If this fails, the next build must configure again. What protoc has written fits only the protobuf of that time.
    rm -rf "build/$1/build.ninja" "build/$1/protocol"
    # An archive can bear dates that this computer's clock hasn't reached. Ninja would configure again and again. A data
    # folder that lies here too may be closed to this user, or change meanwhile.
    find ./* \( -path ./build -o -path ./run-data \) -prune -o -newermt now -exec touch {} + 2>/dev/null || true
    if cmake --fresh --preset "$1" >/dev/null; then
        library_versions "$1" >"build/$1/libraries.txt" || true
        return
    fi
    command -v apt-get >/dev/null || cat >&2 <<END

This system has no apt-get, so nothing was installed. Please install what these packages of Debian hold:
$(fmt --width=100 <<<"${build_packages[*]}")
END
    return 1
}

# Returns whether ccache can store anything. In a full home folder, or without one, it would refuse to compile.
can_cache() {
    local cache probe
    cache=$(ccache --get-config=cache_dir) && mkdir -p "$cache" && probe=$(mktemp -d -p "$cache") && rmdir "$probe"
} 2>/dev/null

# Usage: build PRESET TARGET...
# A terminal shows the progress on one line; a log gets only what the compiler has to say. With WARNINGS_FAIL in the
# environment, a warning makes the build fail.
build() {
    local preset=$1 folder=build/$1 progress=() configured_in
    shift

    # The checkout may lie on a read-only disk, or belong to whoever built it.
    if [[ -x $folder/$1 && ! (-w $folder && -w $folder/.ninja_log) ]]; then
        echo "$folder can't be written, so it stays as it was built"
        return
    fi
    if ! mkdir -p "$folder" || [[ ! -w $folder ]]; then
        echo "$(id -un) can't write $PWD/$folder. Copy the checkout to a folder of your own and start it there." >&2
        return 1
    fi
    install_packages "${build_packages[@]}"
    can_cache || export CCACHE_DISABLE=1
    [[ -t 1 ]] || progress=(--quiet)
    (
        # Two builds of one folder would break each other's files.
        flock --nonblock 9 || {
            echo "waiting for another build of $folder"
            flock 9
        }
        # A copy of a checkout would go on building the sources of the original.
        configured_in=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null || true)
        # The files of a library that a system update brings can bear an older date than the last build. Ninja would then
        # keep what needs the former library. When Libraries.cmake names another library, libraries.txt must do so too.
        [[ $folder/build.ninja -nt CMakePresets.json && $folder/build.ninja -nt cmake/Libraries.cmake &&
            $configured_in -ef . &&
            $(library_versions "$preset") == "$(cat "$folder/libraries.txt" 2>/dev/null)" ]] || configure "$preset"
        export NINJA_STATUS='building %f of %t: '
        if [[ -z ${WARNINGS_FAIL:-} ]]; then
            cmake --build "$folder" --target "$@" -- "${progress[@]}"
        else
            cmake --build "$folder" --target "$@" -- "${progress[@]}" 2>&1 | tee "$folder/messages.txt"
            ! grep --quiet 'warning:' "$folder/messages.txt"
        fi
    ) 9>"$folder.lock"
}
