# Sourced by ./play and ./test: installs what the machine misses, then configures and builds.

packages=(
    g++ cmake ninja-build ccache mold pkg-config
    libsdl2-dev libepoxy-dev libgles-dev libegl-dev
    libfreetype-dev libharfbuzz-dev libfribidi-dev libicu-dev
    fonts-lato fonts-dejavu-core fonts-noto-core fonts-noto-cjk fonts-noto-color-emoji
    libopenal-dev libstb-dev nlohmann-json3-dev libpugixml-dev
    libcurl4-openssl-dev libssl-dev libsqlite3-dev libpq-dev libdw-dev zlib1g-dev libasio-dev
    libgtest-dev libgmock-dev libbenchmark-dev libgl1-mesa-dri
)

install_packages()
{
    local missing=()
    for package in "${packages[@]}"; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    echo "Installing ${missing[*]}"
    local as_root=()
    [ "$(id -u)" -eq 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -q
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
}

# build PRESET [TARGET …]
build()
{
    local preset=$1
    shift
    local configured_in # Another folder, when the project has been moved since.
    configured_in=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null || true)
    [[ -f "build/$preset/build.ninja" && "$configured_in" -ef . ]] || cmake --fresh --preset "$preset"
    cmake --build "build/$preset" ${1:+--target "$@"}
}
