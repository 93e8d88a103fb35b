# The tests that "./test" builds and runs. They are found by their file names:
#
#   store_test.cpp               in tests or src                       "store_test"
#   Jewelry.play                 each play script                      "Jewelry" and "Jewelry-tablet",
#                                on a small phone and a large tablet   "Jewelry-small" and "Jewelry-large"
#                                if it plays a level, with random      "Jewelry-fingers" and "Jewelry-fingers-tablet"
#                                touches by a second hand
#   each_level/leave_test.cpp    for every play script of a level      "Jewelry-leave"; see under_test.h
#
# The label of a test is the program that it needs, so that "./test WORD" builds no others.
enable_testing()
set(WHOLE_GAME play levels game engine)

# Programs that only run play scripts don't link the sixty libraries for windows, sound and network, and start faster. A call
# of one of these functions would crash the test.
add_executable(plays EXCLUDE_FROM_ALL src/main.cpp)
function(only_plays program)
  target_link_libraries(${program} ${WHOLE_GAME})
  target_link_options(${program} PRIVATE -Wl,--unresolved-symbols=ignore-all -static-libstdc++)
endfunction()
only_plays(plays)
target_sources(plays PRIVATE $<TARGET_OBJECTS:stock>)  # its screens have play scripts, too
if(ZIP_FOUND)
  target_link_libraries(plays PkgConfig::ZIP)  # the stock stores pointers to its functions, which are resolved at the start
endif()

# Tests keep their saved games in memory, because each save waits for the disk.
if(IS_DIRECTORY /dev/shm)
  set(IN_MEMORY ENVIRONMENT TMPDIR=/dev/shm)
endif()
function(register name program)
  add_test(NAME ${name} COMMAND ${program} ${ARGN})
  set_tests_properties(${name} PROPERTIES LABELS ${program} ${IN_MEMORY})
endfunction()

add_library(test_main OBJECT EXCLUDE_FROM_ALL tests/main.cpp)
target_link_libraries(test_main PUBLIC GTest::gtest)
target_include_directories(test_main PUBLIC tests)
add_custom_target(tests DEPENDS calmo plays resources)

function(add_test_program program)
  add_executable(${program} EXCLUDE_FROM_ALL ${ARGN})
  target_link_libraries(${program} test_main)
  add_dependencies(tests ${program})
endfunction()

# The tools build the package without sanitizers, but are tested with them.
file(GLOB TOOLS CONFIGURE_DEPENDS tools/cache/*.cpp tools/content/*.cpp tools/sounds/*.cpp tools/toys/*.cpp)
list(FILTER TOOLS EXCLUDE REGEX "/main\\.cpp$")
add_library(tools_under_test OBJECT EXCLUDE_FROM_ALL ${TOOLS})
target_link_libraries(tools_under_test PUBLIC content_tool sound_tool toy_tool)

function(add_files_of_tests program)
  add_test_program(${program} ${ARGN})
  target_link_libraries(${program} ${WHOLE_GAME} stock PkgConfig::OUTSIDE tools_under_test)
  foreach(file ${ARGN})
    get_filename_component(name ${file} NAME_WE)
    register(${name} ${program} ${name})
  endforeach()
endfunction()

file(GLOB ENGINE_TESTS CONFIGURE_DEPENDS tests/*_test.cpp)
file(GLOB_RECURSE GAME_TESTS CONFIGURE_DEPENDS src/*_test.cpp)
file(GLOB_RECURSE RULE_TESTS CONFIGURE_DEPENDS src/levels/*_test.cpp src/puzzles/*_test.cpp)
list(REMOVE_ITEM GAME_TESTS ${RULE_TESTS})
file(GLOB EACH_LEVEL_TESTS CONFIGURE_DEPENDS tests/each_level/*_test.cpp)
set_source_files_properties(tests/collection_test.cpp src/data/translations_test.cpp PROPERTIES
  COMPILE_DEFINITIONS SOURCES="${CMAKE_SOURCE_DIR}")
add_files_of_tests(engine-tests ${ENGINE_TESTS})
add_files_of_tests(game-tests ${GAME_TESTS})
add_files_of_tests(rule-tests ${RULE_TESTS})
add_test_program(each-level-tests ${EACH_LEVEL_TESTS})
only_plays(each-level-tests)
# For the tests' user service. The library is installed only for tests.
pkg_check_modules(HTTPLIB IMPORTED_TARGET cpp-httplib)
if(HTTPLIB_FOUND)
  target_link_libraries(game-tests PkgConfig::HTTPLIB)
endif()
precompile(tools/precompiled/tests.h test_main engine-tests game-tests rule-tests each-level-tests)

foreach(script ${SCRIPTS})
  get_filename_component(name ${script} NAME_WE)
  register(${name} plays test ${name} ${name}.png)
  register(${name}-tablet plays test ${name} ${name}-tablet.png --screen 1536x2048)
  register(${name}-small plays test ${name} ${name}-small.png --screen 720x1280)
  register(${name}-large plays test ${name} ${name}-large.png --screen 2048x2732)
endforeach()

if(MANUAL_LEVEL)
  register(manual_level plays test ${MANUAL_LEVEL}/ManualLevel.play manual_level.png)
endif()

# Levels with many simultaneous sounds
foreach(level Bowling CatBrushTeeth KitchenWholeCleaning PokeBubbleWrap ShuckingCorn)
  register(${level}-loudness plays loudness ${level})
endforeach()

# All levels in one session. The test takes minutes, so it starts first.
register(long-play plays through long-play.png)
set_tests_properties(long-play PROPERTIES COST 1000)

file(GLOB_RECURSE LEVEL_SCRIPTS CONFIGURE_DEPENDS src/levels/*.play src/puzzles/*.play)
foreach(script ${LEVEL_SCRIPTS})
  get_filename_component(level ${script} NAME_WE)
  file(STRINGS ${script} beginning REGEX "^(category|restart)")
  if(NOT beginning)  # these show guides and tools that appear only once
    set(name ${level}-fingers)
    register(${name} plays test ${level} ${name}.png --fingers 4)
    register(${name}-tablet plays test ${level} ${name}-tablet.png --fingers 2 --screen 1536x2048)
  endif()
endforeach()
foreach(file ${EACH_LEVEL_TESTS})
  get_filename_component(test ${file} NAME_WE)
  string(REGEX REPLACE "_test$" "" ending ${test})
  foreach(script ${LEVEL_SCRIPTS})
    get_filename_component(level ${script} NAME_WE)
    register(${level}-${ending} each-level-tests ${test} ${level})
  endforeach()
endforeach()

# The checks of tools/check.sh, and their own test. They need no build.
add_custom_target(checks)
foreach(check format layers classes names scenes)
  add_test(NAME check-${check} COMMAND ${CMAKE_SOURCE_DIR}/tools/check.sh ${check})
  set_tests_properties(check-${check} PROPERTIES LABELS checks)
endforeach()
add_test(NAME check_test COMMAND ${CMAKE_SOURCE_DIR}/tests/check_test.sh)
set_tests_properties(check_test PROPERTIES LABELS checks)

add_test(NAME program_test COMMAND ${CMAKE_SOURCE_DIR}/tests/program_test.sh $<TARGET_FILE:calmo>)
set_tests_properties(program_test PROPERTIES LABELS calmo)

# Benchmarks, built by "tools/build.sh benches" and run by hand. The next "./play" removes their scenes.
file(GLOB BENCHES CONFIGURE_DEPENDS tests/*_bench.cpp)
add_custom_target(benches COMMAND calmo-content ${PACKAGE} src content tests/scenes
  WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
add_dependencies(benches resources)
foreach(file ${BENCHES})
  get_filename_component(name ${file} NAME_WE)
  add_executable(${name} EXCLUDE_FROM_ALL ${file})
  target_link_libraries(${name} ${WHOLE_GAME} PkgConfig::OUTSIDE content_tool sound_tool benchmark::benchmark)
  add_dependencies(benches ${name})
endforeach()
