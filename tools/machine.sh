# What the scripts need of the machine: sourced by play, test, look and bench.

# install PACKAGE...: as root or through sudo; otherwise says what to install.
install() {
  local sudo=""
  if [ "$(id -u)" -ne 0 ]; then
    if command -v sudo >/dev/null && sudo -n true 2>/dev/null; then sudo="sudo"
    elif command -v sudo >/dev/null && [ -t 0 ]; then sudo="sudo"
    else echo "Please install: $*  (for example: apt-get install $*)" >&2; exit 1; fi
  fi
  command -v apt-get >/dev/null || { echo "Please install the packages that correspond to Debian's: $*" >&2; exit 1; }
  echo "Installing $* ..." >&2
  { $sudo apt-get install -y -qq "$@" || { $sudo apt-get update -qq && $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "$@"; }; } >/dev/null 2>&1 \
    || { echo "Could not install $*: please install them by hand." >&2; exit 1; }
}

on_linux() { [ "$(uname -s)" = Linux ]; }
need_fonts() { on_linux || return 0; ls /usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc >/dev/null 2>&1 || fc-list 2>/dev/null | grep -q 'Noto Sans CJK JP' || install fonts-noto-cjk fontconfig; }
need_gl() { on_linux || return 0; ldconfig -p | grep -q 'libGL\.so\.1' && ls /usr/lib/*/dri/swrast_dri.so >/dev/null 2>&1 || install libgl1 libglx-mesa0 libgl1-mesa-dri; }
need_xvfb() { on_linux || return 0; command -v xvfb-run >/dev/null && command -v xauth >/dev/null || install xvfb xauth; }

has_display() { ! on_linux || [ -n "${DISPLAY:-}" ]; }

# with_display COMMAND...: on the player's screen, or on a virtual one where there is none.
with_display() {
  # Two that start at the same time would take the same free number: each begins to look somewhere else.
  if has_display; then "$@"; else xvfb-run -a -n $((100 + RANDOM % 800)) -s "-screen 0 1280x720x24" "$@"; fi
}
