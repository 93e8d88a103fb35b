#!/bin/bash
# Installs missing Debian packages that the build needs. "setup.sh tests" adds packages that only the tests need.
packages="
  clang-19 libclang-rt-19-dev lld-19 clang-format-19 clang-tidy-19 cmake ninja-build ccache pkg-config
  libsdl2-dev libopusfile-dev libsndfile1-dev libegl-dev libgles-dev libgl1-mesa-dri
  libfreetype-dev libpng-dev libjpeg62-turbo-dev libzstd-dev zlib1g-dev libcurl4-openssl-dev libssl-dev
  libbullet-dev libglm-dev libmeshoptimizer-dev
  libxml2-dev librsvg2-dev libcairo2-dev libbox2d-dev libgtest-dev libbenchmark-dev fonts-quicksand fonts-noto-cjk
  fonts-dejavu-core libharfbuzz-bin"
[ "$1" = tests ] && packages="$packages llvm-19 xvfb xdotool libcpp-httplib-dev libzip-dev"

missing=
# shellcheck disable=SC2086
installed=" $(dpkg-query -W -f '${db:Status-Status}:${Package} ' $packages 2>/dev/null)"
for package in $packages; do
  case "$installed" in
    *" installed:$package "*) ;;
    *) missing="$missing $package" ;;
  esac
done
[ -z "$missing" ] && exit 0

echo "Installing missing packages:$missing"
asRoot=
[ "$(id -u)" = 0 ] || asRoot=sudo
log=$(mktemp)
trap 'rm -f "$log"' EXIT

Install() {
  # shellcheck disable=SC2086
  $asRoot apt-get update &&
    $asRoot env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends -o APT::Status-Fd=1 $missing
}

# apt prints "dlstatus:3:14.2:..." while it downloads packages, "pmstatus:..." while it installs them.
Progress() {
  [ -t 1 ] || exec cat >/dev/null
  awk -F: '/^dlstatus:/ { printf "\r\033[KFetching packages: %d %%", $3; fflush() }
           /^pmstatus:/ { printf "\r\033[KInstalling packages: %d %%", $3; fflush() }
           END { printf "\r\033[K" }'
}

Install </dev/null 2>&1 | tee "$log" | Progress
[ "${PIPESTATUS[0]}" = 0 ] && exit
grep -vE '^(dl|pm)status:' "$log" | tail -n 20 >&2
if ! command -v apt-get >/dev/null; then
  echo "Calmo needs Debian 12 or 13: apt-get is missing."
elif [ -n "$asRoot" ] && ! sudo -n true 2>/dev/null; then
  echo "Installing packages needs sudo. Ask an administrator to run this once: $(realpath "$0") $*"
else
  echo "Installing these packages failed."
fi >&2
exit 1
