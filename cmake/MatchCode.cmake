# What decides how matches go, as one number: `MatchBuild` names builds by it.
#
# As a script (cmake -DLIST=… -DOUTPUT=… -P): writes the header, and leaves it alone when nothing has changed.
if(CMAKE_SCRIPT_MODE_FILE)
  file(STRINGS "${LIST}" sources)
  set(all "")
  foreach(source ${sources})
    file(SHA1 "${source}" hash)
    string(APPEND all "${hash}")
  endforeach()
  string(SHA1 hash "${all}")
  string(SUBSTRING "${hash}" 0 12 hash)
  file(CONFIGURE OUTPUT "${OUTPUT}" CONTENT "inline constexpr char MatchCode[] = \"${hash}\";\n")
  return()
endif()

function(name_match_code target)
  set(folders "")
  foreach(room agent engine/animation engine/data engine/math engine/runtime
               game/ai game/core game/data game/match game/replay game/steps game/terms)
    list(APPEND folders "${CMAKE_SOURCE_DIR}/${room}/*.h" "${CMAKE_SOURCE_DIR}/${room}/*.cpp")
  endforeach()
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folders})
  list(FILTER sources EXCLUDE REGEX "_(test|bench)\\.cpp$|/testing/")
  list(SORT sources)
  list(JOIN sources "\n" text)
  set(list "${CMAKE_BINARY_DIR}/made/MatchCode.txt")
  file(CONFIGURE OUTPUT "${list}" CONTENT "${text}\n")

  set(header "${CMAKE_BINARY_DIR}/made/game/replay/MatchCode.h")
  add_custom_command(OUTPUT "${header}"
                     COMMAND ${CMAKE_COMMAND} "-DLIST=${list}" "-DOUTPUT=${header}"
                             -P "${CMAKE_SOURCE_DIR}/cmake/MatchCode.cmake"
                     DEPENDS ${sources} "${list}" COMMENT "Naming the code of matches")
  target_sources(${target} PRIVATE "${header}")
  set_source_files_properties(game/replay/MatchBuild.cpp PROPERTIES
    INCLUDE_DIRECTORIES "${CMAKE_BINARY_DIR}/made" OBJECT_DEPENDS "${header}")
endfunction()
