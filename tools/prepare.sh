# Shared by ./play and ./test: installs what is missing and builds. Quick when nothing changed.
cd -P "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1
log=build/last.log
# Started without outputs, the first files that the game opens would get their numbers, and what it says.
for i in 0 1 2; do [ -e /dev/fd/$i ] || eval "exec $i<>/dev/null"; done
[ ! -w . ] || mkdir -p build
export PATH=/usr/bin:$PATH  # CMake looks for libraries where the tools are: Debian's, not those of conda and the like
[ -z "${CONDA_PREFIX:-}" ] || unset CXX CXXFLAGS LDFLAGS CMAKE_PREFIX_PATH  # which conda sets beside its own compiler
[ -w ~ ] || export CCACHE_DISABLE=1  # it keeps its files there, and ends the build where it can't
trap 'trap - INT; kill -INT $$' INT  # what was interrupted hasn't failed

say() { echo "$*" >&2 || true; }  # a log on a full disk ends nothing
fail() { say "$@"; exit 1; }

if [ ! -d build ] || [ -n "$(find build -maxdepth 2 ! -type l ! -writable -print -quit)" ]; then
    [[ -O . && -w . ]] || fail "This folder is somebody else's. Copy it to a place of your own."
    fail "The folder build is somebody else's, from a start with sudo. To delete it: sudo rm -r ${PWD@Q}/build"
fi
{ touch build/lock; chmod +x build/lock; } 2>/dev/null || true
[ -x build/lock ] || fail "The disk of this folder runs no programs. Copy the folder to another one, as that of your home."

# Keeps what apt or ninja says in the log. On a terminal a line tells meanwhile how far they are.
follow() {
    trap '' INT  # they end by themselves then, and this with them
    [ -t 2 ] || { tee "$log" >/dev/null || true; return; }  # reads on when the disk is full
    tee "$log" | sed -un -e 's|^\[\([0-9]*\)/\([0-9]*\)\].*|Building: \1 of \2|p' \
                         -e 's|^dlstatus:.*:\([0-9]*\)\..*|Downloading: \1%|p' \
                         -e 's|^pmstatus:.*:\([0-9]*\)\..*|Installing: \1%|p' |
        while read -r at; do printf '\r\e[K%s' "$at" >&2; done
    printf '\r\e[K' >&2
}

# apt-get as root, which asks for nothing: neither settings nor a DVD. While the system updates itself, as after each
# start, this waits: apt-get's own option for that, DPkg::Lock::Timeout, holds for one of the three locks only.
apt() {
    local end=$((SECONDS + 300)) told=
    local run=(env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -o APT::Status-Fd=1 "$@")
    [ "$(id -u)" = 0 ] || run=(sudo "${run[@]}")
    until "${run[@]}" </dev/null 2>&1 | follow; do
        grep -q '^E: Could not get lock' "$log" && [ $SECONDS -lt $end ] || return 1
        [ -n "$told" ] || say "Waiting: the system is updating itself."
        told=yes
        sleep 2
    done
}

missing_packages() {
    comm -23 <(tr ' ' '\n' <<<"$(grep -v '^#' packages.txt) $*" | sed '/^$/d' | sort -u) \
             <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p' | sort -u)
}

# Everything in packages.txt that isn't installed, in one go; also what is named behind it.
install_packages() {
    command -v apt-get >/dev/null || fail "This needs Debian's apt-get. On another system install the counterparts of packages.txt by hand."
    local missing by_hand
    missing=$(missing_packages "$@")
    [ -z "$missing" ] && return
    missing=$(xargs <<<"$missing")
    say "Installing $(wc -w <<<"$missing") packages: $missing"
    if [ "$(id -u)" != 0 ]; then
        by_hand="As root: apt-get update; apt-get install --no-install-recommends $missing"
        command -v sudo >/dev/null || fail "That needs root's rights, and there is no sudo. $by_hand"
        sudo true || fail "That needs root's rights, and sudo refuses them: see above. $by_hand"
    fi
    apt update --error-on=any || say "Not all package lists can be fetched: $(grep -m1 '^E:' "$log")"
    # shellcheck disable=SC2086
    apt install -y --no-install-recommends $missing || [ -z "$(missing_packages "$@")" ] ||  # another one's set-up fails
        fail "Installing failed: $(grep -m1 '^E:' "$log") The details are in $log."
}

# at_once MEGABYTES: how many processes of that size the free memory holds, from one to one for each core.
at_once() {
    awk -v size="$1" -v cores="$(nproc)" \
        '/^MemAvailable/ { n = int($2 / 1000 / size); print n < 1 ? 1 : n < cores ? n : cores }' /proc/meminfo
}

# build TARGET...: in the preset that players have, or in another one: preset=clang build all
# Two at once would delete each other's unfinished files.
build() {
    # Where the disk has no locks, as some networks' have none, flock returns another number than 1.
    flock -n 9 2>/dev/null || [ $? != 1 ] || { say "Waiting: another build goes on here."; flock 9; }
    local preset=${preset:-release} begin=$SECONDS made size=900
    local -x HOME=~  # ccache wants one even where it is off; the shell has one also for users that the system doesn't know
    [ "$1" != all ] || size=1200  # the compiler's memory: tests take most
    # A build holds for one place and for the libraries it was made with: newer ones have other files, older than the build.
    # Nor does it hold with files that a power cut has emptied, or of a clock that was ahead: ninja goes by times, and would
    # never build them again. Sources of such a clock it would build for ever: they get the time of now. Looking for both
    # costs none, beside the question for the libraries.
    made=$(
        touch "$log"  # which then has the time of now by the disk's clock: that may be another computer's
        ahead=(-type f -newermt "$(date -r "$log" '+%F %T %z') 10 seconds")
        find . '(' -path ./.git -o -path ./build ')' -prune -o "${ahead[@]}" -exec touch {} + &
        # Hidden files are ninja's own and editors'. What was being made when a build was ended isn't done: it goes.
        find "build/$preset" '(' -name Testing -o -name '.*' ')' -prune -o \
            -type f -empty '(' -name '*.o' -o -name '*.gch' -o -name 'st??????' -o -name '*.tmp?????' ')' \
            -exec rm -f {} + -o \
            '(' -type f -empty -o "${ahead[@]}" ')' -exec rm -f "build/$preset/made" ';' -quit 2>/dev/null &
        pwd; dpkg-query -W -f '${Package} ${source:Upstream-Version}\n' | grep -wFf <(grep -o '[^ ]*-dev' packages.txt))
    if [ "$made" != "$(cat "build/$preset/made" 2>/dev/null)" ]; then
        rm -rf "build/$preset"/{made,CMakeCache.txt,CMakeFiles,.ninja_log,.ninja_deps}  # an open game reads on in the rest
        mkdir -p "build/$preset"
        # What stays gets the time of now, or it would be ahead at each start. Not precompiled headers: the compiler's cache
        # would take an old one for a part of the new one.
        find "build/$preset" -path '*/.*' -o -type f '(' -empty -o -name '*.gch' ')' -delete -o -type f -exec touch {} +
        say "A whole build takes some minutes."
        cmake --preset "$preset" >"$log" 2>&1 || fail "$(tail -n 20 "$log")" "The build can't be set up: see above."
        echo "$made" >"build/$preset/made"
    fi
    cmake --build --preset "$preset" -j"$(at_once $size)" --target "$@" 2>&1 | follow ||
        fail "$(grep -E -m1 -B8 -A25 '(^| )error: ' "$log" || grep -m1 -A25 '^FAILED' "$log" || tail -n 25 "$log")" "The build failed: see above, or $log for all of it."
    [ $((SECONDS - begin)) -lt 2 ] || say "Built in $((SECONDS - begin)) s."
} 9>build/lock
