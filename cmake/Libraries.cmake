# Every library that the project uses, as one target each. The packages stand in packages.txt.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

function(library name)
    pkg_check_modules(${name} REQUIRED IMPORTED_TARGET GLOBAL ${ARGN})
    add_library(lib::${name} ALIAS PkgConfig::${name})
endfunction()

library(sdl sdl2 SDL2_image)
library(png libpng)
library(gles glesv2 egl)
library(freetype freetype2)
library(openal openal)
library(ffmpeg libavformat libavcodec libavutil libswscale libswresample)
library(yaml yaml-cpp)
library(curl libcurl)
library(openssl openssl)
library(zip libzip)
library(zlib zlib)
library(imgui imgui)
library(lua lua5.4-c++) # its errors are exceptions
library(protobuf protobuf)
