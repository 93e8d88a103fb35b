#!/bin/sh
# Installs the Debian packages that Calmo is built with, if some are missing. Takes no time when all are there.
# "setup.sh tests" adds those that only the tests need.
packages="
  clang-19 libclang-rt-19-dev lld-19 clang-format-19 clang-tidy-19 cmake ninja-build ccache pkg-config
  libsdl2-dev libopusfile-dev libsndfile1-dev libegl-dev libgles-dev libgl1-mesa-dri
  libfreetype-dev libpng-dev libjpeg62-turbo-dev libzstd-dev zlib1g-dev libzip-dev libcurl4-openssl-dev libssl-dev
  libbullet-dev libglm-dev libmeshoptimizer-dev
  libxml2-dev librsvg2-dev libcairo2-dev libbox2d-dev libgtest-dev libbenchmark-dev fonts-quicksand fonts-noto-cjk
  libharfbuzz-bin"
[ "$1" = tests ] && packages="$packages llvm-19 xvfb xdotool libcpp-httplib-dev"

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
# shellcheck disable=SC2086
if ! { $asRoot apt-get update &&
       $asRoot env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } \
     </dev/null >"$log" 2>&1; then
  tail -n 20 "$log" >&2
  echo "These packages could not be installed. Calmo is made for Debian 12." >&2
  exit 1
fi
