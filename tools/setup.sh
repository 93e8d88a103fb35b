#!/bin/bash
# Installs the Debian packages that Calmo is built with, if some are missing. Takes no time when all are there.
# "setup.sh tests" adds those that only the tests need.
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

echo "Installing what Calmo needs:$missing"
asRoot=
[ "$(id -u)" = 0 ] || asRoot=sudo
log=$(mktemp)
trap 'rm -f "$log"' EXIT

Install() {
  # shellcheck disable=SC2086
  $asRoot apt-get update &&
    $asRoot env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends -o APT::Status-Fd=1 $missing
}

# "dlstatus:3:14.2:..." while packages are fetched, "pmstatus:..." while they are installed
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
  echo "Calmo is made for Debian 12."
elif [ -n "$asRoot" ] && ! sudo -n true 2>/dev/null; then
  echo "You may not install packages here. Ask whoever is root to run this once: $(realpath "$0") $*"
else
  echo "These packages could not be installed."
fi >&2
exit 1
