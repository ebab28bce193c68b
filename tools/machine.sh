# What the scripts need of the machine: play, test, look and bench begin with it.
# "sh play" comes here as well. A shell reads line by line, so the others get no further than this.
[ -n "${BASH_VERSION-}" ] || exec bash "$0" "$@"
set -euo pipefail
# With CDPATH, cd may go elsewhere. MSBuild takes the other variables for settings of its own.
unset CDPATH PLATFORM Platform OUTDIR TARGETNAME OPTIMIZE
top=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# need: installs at once all that this machine lacks, as root or through sudo; otherwise says in one sentence what to install.
need() {
  [ -n "$(dotnet --list-sdks 2>/dev/null | grep '^1[0-9]\.')" ] || { echo "Please install the .NET 10 SDK: \"dotnet --list-sdks\" does not show it." >&2; exit 1; }
  on_linux || return 0
  [ "$(uname -m)" = x86_64 ] || has_library "libraylib.so (" || {
    echo "The game's window needs the library raylib 5.5, which comes along for x64 processors only: on $(uname -m), please install it first." >&2
    exit 1
  }
  # The SDK wants this library for languages that nobody here needs.
  has_library libicuuc || export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1
  local lacks=()
  [ -n "$(find /usr/share/fonts /usr/local/share/fonts ~/.fonts ~/.local/share/fonts -name 'NotoSansCJK*' 2>/dev/null)" ] || lacks+=(fonts-noto-cjk)
  has_library libfontconfig.so.1 || lacks+=(libfontconfig1)
  has_library libGL.so.1 || lacks+=(libgl1)
  # Who has a display has a driver. The virtual one wants Mesa's: a file for each card, or one for all, by its age.
  has_display || [ -n "$(ls /usr/lib*/{,*/}dri/*_dri.so /usr/lib*/{,*/}libgallium* 2>/dev/null)" ] || lacks+=(libgl1-mesa-dri)
  has_display || { command -v xvfb-run && command -v xauth; } >/dev/null || lacks+=(xvfb xauth)
  [ ${#lacks[@]} -eq 0 ] || install "${lacks[@]}"
}

install() {
  local sudo=""
  command -v apt-get >/dev/null || { echo "Please install what your system has in the place of Debian's packages $*." >&2; exit 1; }
  if [ "$(id -u)" -ne 0 ]; then
    # It may ask for the password, but only somebody who can answer.
    if command -v sudo >/dev/null && { [ -t 0 ] || sudo -n true 2>/dev/null; }; then sudo=sudo
    else echo "Please install $*: as root, apt-get install $*" >&2; exit 1; fi
  fi
  echo "Installing $* ..." >&2
  # A new machine has no list of packages yet, an old one may have an outdated list.
  get() {
    local fault waits=""
    until fault=$($sudo env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 >/dev/null </dev/null); do
      [[ $fault == *"Could not get lock"* ]] || return 1
      [ -n "$waits" ] || echo "Another program is installing something: waiting for it ..." >&2
      waits=yes
      sleep 2
    done
  }
  get install -y "$@" || { get update; get install -y "$@"; } || { echo "Could not install $*: please do it by hand, apt-get says why." >&2; exit 1; }
}

on_linux() { [ "$(uname -s)" = Linux ]; }
has_display() { ! on_linux || [ -n "${DISPLAY:-}" ]; }
has_library() { [ -n "$(PATH=$PATH:/sbin:/usr/sbin ldconfig -p | grep -F "$1")" ]; }

# build PROJECT: says nothing unless something is wrong.
build() {
  case $top in *%[0-9a-fA-F][0-9a-fA-F]* | *@\(* | *[\;?*\|\"\\]*)
    echo "MSBuild cannot build in $top: please move it to a folder without %20, ;, @(, ?, *, |, \" or \\ in its name." >&2
    return 1 ;;
  esac
  # The checksums are made last: a first build that was stopped goes on with the rest.
  [ -f "$top/build/content/checksums.json" ] || echo "The first build draws all pictures and plays all instruments: that takes some minutes." >&2
  # -m:1: starting more processes of MSBuild takes longer than they save.
  dotnet msbuild -m:1 -restore -nologo -v:quiet -p:Configuration=Release "$@"
}

# with_display COMMAND...: on the player's screen, or on a virtual one where there is none.
with_display() {
  # Two that start at the same time would take the same free number: each begins to look somewhere else. On a smaller screen the game
  # would open a smaller window, and ./bench measure that.
  if has_display; then "$@"; else xvfb-run -a -n $((100 + RANDOM % 800)) -s "-screen 0 1920x1080x24" "$@"; fi
}
