find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

# Asks pkg-config again each time. What CMake remembers of its answer can differ from the answer, and the next new source
# would make everything compile again.
unset(__pkg_config_checked_PACKAGES CACHE)
pkg_check_modules(PACKAGES REQUIRED IMPORTED_TARGET
    fmt sdl2 SDL2_image x11 xkbcommon harfbuzz freetype2 fontconfig egl glesv2 libcurl libcrypto zlib libzip icu-uc
    icu-i18n protobuf cpp-httplib)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::PACKAGES Threads::Threads ${CMAKE_DL_LIBS})
