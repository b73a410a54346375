# Shared by ./play and ./check: installs what is missing and builds. Source it, don't run it.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

fail() { echo "$1" >&2; exit 1; }

install_packages() {
    local wanted missing
    wanted=$(grep -v '^#' "$root/packages.txt")
    # shellcheck disable=SC2086
    missing=$(comm -23 <(printf '%s\n' $wanted | sort -u) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    local as_root=""
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "These packages are missing and sudo isn't there to install them: $(echo $missing)"
        as_root=sudo
    fi
    echo "Installing $(echo "$missing" | wc -l) packages: $(echo $missing)"
    local log; log=$(mktemp)
    { $as_root apt-get update &&
      $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } >"$log" 2>&1 ||
        { tail -n 5 "$log" >&2; fail "The packages could not be installed; the whole log is $log"; }
    rm -f "$log"
}

# configure FOLDER [CMAKE OPTION…]: once for each folder; later changes are noticed by the build itself.
configure() {
    local folder=$1; shift
    [ -f "$folder/build.ninja" ] && return 0
    cmake -S "$root" -B "$folder" -G Ninja -DCMAKE_C_COMPILER=clang-19 -DCMAKE_CXX_COMPILER=clang++-19 "$@" >"$root/.configure.log" 2>&1 ||
        { tail -n 20 "$root/.configure.log" >&2; fail "The build could not be prepared."; }
    rm -f "$root/.configure.log"
}

# build FOLDER WHAT MINUTES TARGET…: says what it builds and how far it is, nothing when there is nothing to do. MINUTES
# are for how long one core would be busy with all of it.
build() {
    local folder=$1 what=$2 minutes=$(($3 / ${JOBS:-$(nproc)} + 2)) line=0; shift 3
    [ -t 1 ] && line=1
    [ -f "$folder/.ninja_log" ] || what="$what, less than $minutes minutes the first time"
    NINJA_STATUS='[%f/%t] ' cmake --build "$folder" --target "$@" -- ${JOBS:+-j$JOBS} | awk -v what="$what" -v line=$line '
        /^ninja: (Entering|no work)/ || /Re-checking globbed|Re-running CMake|^-- / { next }
        /^\[[0-9]+\/[0-9]+\] / {
            if (!said++) { print "Building " what; fflush() }
            split(substr($1, 2), count, "/")
            percent = int(100 * count[1] / (count[2] + 0))
            if (line && percent > last) printf "\r%d %%", percent
            else if (!line && percent >= last + 10) print percent " %"
            else next
            last = percent; fflush(); next
        }
        { if (line && last) print ""; last = 0; print }
        END { if (line && last) print "" }' || fail "The build failed."
}
