# Every folder of the house is a library made of all sources below it.

function(set_house_rules target)
    target_include_directories(${target} PUBLIC ${CMAKE_SOURCE_DIR})
    target_compile_options(${target} PRIVATE -Wall -Wextra -Wno-missing-field-initializers)
    if(SANITIZE)
        target_compile_options(${target} PRIVATE -fsanitize=address,undefined -fno-sanitize-recover=undefined
                                                 -fno-omit-frame-pointer)
        target_link_options(${target} PUBLIC -fsanitize=address,undefined)
    endif()
endfunction()

function(gather_sources result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# Runs moc again when the list of sources has changed, not only when one of them has.
function(look_at_new_files target)
    set_target_properties(${target} PROPERTIES AUTOGEN_TARGET_DEPENDS
        ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}_autogen.dir/AutogenInfo.json)
endfunction()

# add_room(name USES libraries... PRECOMPILE headers... [MOC] [WHOLE])
# A WHOLE room goes into programs with all its classes, also with those that are only made by name.
function(add_room name)
    cmake_parse_arguments(ROOM "MOC;WHOLE" "" "USES;PRECOMPILE" ${ARGN})
    gather_sources(sources)
    if(NOT sources)
        add_library(${name} INTERFACE)
        return()
    endif()
    add_library(${name} STATIC ${sources})
    set_house_rules(${name})
    target_link_libraries(${name} PUBLIC ${ROOM_USES})
    if(ROOM_PRECOMPILE)
        target_precompile_headers(${name} PRIVATE ${ROOM_PRECOMPILE})
    endif()
    set_target_properties(${name} PROPERTIES AUTOMOC ${ROOM_MOC})
    look_at_new_files(${name})
    if(ROOM_WHOLE)
        target_link_options(${name} INTERFACE
            "LINKER:--whole-archive,$<TARGET_FILE:${name}>,--no-whole-archive")
    endif()
endfunction()

# add_house_tests(name USES libraries... [MOC] [SHARDS n]): one program, run in n parts side by side.
function(add_house_tests name)
    cmake_parse_arguments(TESTS "MOC" "SHARDS" "USES" ${ARGN})
    gather_sources(sources)
    if(NOT sources)
        return()
    endif()
    add_executable(${name} ${sources})
    set_house_rules(${name})
    target_link_libraries(${name} PRIVATE ${TESTS_USES} GTest::gmock)
    set_target_properties(${name} PROPERTIES AUTOMOC ${TESTS_MOC})
    look_at_new_files(${name})
    if(NOT TESTS_SHARDS)
        set(TESTS_SHARDS 1)
    endif()
    math(EXPR last "${TESTS_SHARDS} - 1")
    foreach(shard RANGE ${last})
        add_test(NAME ${name}.${shard} COMMAND ${name} --gtest_brief=1)
        set_tests_properties(${name}.${shard} PROPERTIES TIMEOUT 600 ENVIRONMENT
            "GTEST_TOTAL_SHARDS=${TESTS_SHARDS};GTEST_SHARD_INDEX=${shard};QT_QPA_PLATFORM=offscreen")
    endforeach()
endfunction()
