# Sourced by ./play and ./test: installs missing packages, configures and builds. All messages go to standard error.
packages="clang-16 clang-format-16 llvm-16 libclang-rt-16-dev cmake ninja-build mold ccache pkg-config git
  libgtest-dev libbenchmark-dev libglm-dev libbullet-dev librecast-dev libsdl2-dev libgles-dev libegl-dev
  libgl1-mesa-dri libpng-dev libfreetype-dev fonts-lato fonts-dejavu-core libopenal-dev libvorbis-dev libimgui-dev libstb-dev
  nlohmann-json3-dev"

fail() { echo "$*" >&2; exit 1; }

install_packages() {
    local missing
    missing=$(for p in $packages; do
        dpkg-query -W -f='${Status}' "$p" 2>/dev/null | grep -q '^install ok installed$' || echo "$p"
    done)
    [ -n "$missing" ] || return 0
    missing=$(echo $missing)
    local root=
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "These packages are missing, and installing them needs root: $missing"
        root=sudo
    fi
    echo "Installing: $missing" >&2
    $root apt-get update -qq >&2 || true
    $root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >&2 ||
        fail "These packages could not be installed: $missing"
}

# build FOLDER "CMAKE OPTIONS" TARGET…
build() {
    local folder=build/$1 options=$2
    shift 2
    mkdir -p "$folder" 2>/dev/null && [ -w "$folder" ] || fail "No write access to $PWD/$folder"
    export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=20G
    export CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros
    if [ ! -f "$folder/build.ninja" ]; then
        cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-16 -DCMAKE_CXX_COMPILER_LAUNCHER=ccache \
            $options >"$folder/configure.log" 2>&1 || {
            cat "$folder/configure.log" >&2
            rm -rf "$folder"
            fail "Configuring failed"
        }
    fi
    ninja -C "$folder" --quiet ${JOBS:+-j "$JOBS"} "$@" >&2 || fail "Building failed"
}

[ -r /etc/debian_version ] || echo "This set-up is made for Debian 12; elsewhere install by hand: $(echo $packages)" >&2
if [ -r /etc/debian_version ]; then install_packages; fi
