# Tests of the room `name` run once more with their tables on a PostgreSQL server: one of their own, which lives as long
# as they do. `filter` leaves out those that would find nothing new there.
function(test_on_postgres name filter)
  set(server "${CMAKE_SOURCE_DIR}/tools/server/postgres.sh")
  execute_process(COMMAND "${server}" find RESULT_VARIABLE missing OUTPUT_QUIET ERROR_QUIET)
  if(missing)
    message(STATUS "PostgreSQL is not installed: the tests of the ${name} run with SQLite alone")
    return()
  endif()
  string(MD5 place "${CMAKE_BINARY_DIR}")
  string(SUBSTRING "${place}" 0 8 place)
  add_test(NAME PostgreSQL.Start
           COMMAND "${server}" start /tmp/tennis-${place} -c fsync=off -c synchronous_commit=off -c full_page_writes=off)
  add_test(NAME PostgreSQL.End COMMAND "${server}" remove /tmp/tennis-${place})
  set_tests_properties(PostgreSQL.Start PROPERTIES FIXTURES_SETUP postgres)
  set_tests_properties(PostgreSQL.End PROPERTIES FIXTURES_CLEANUP postgres)
  gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST NO_PRETTY_VALUES WORKING_DIRECTORY "${CMAKE_SOURCE_DIR}"
                       TEST_PREFIX PostgreSQL. TEST_LIST postgres_tests TEST_FILTER "${filter}"
                       PROPERTIES FIXTURES_REQUIRED postgres
                                  ENVIRONMENT "TEST_DATABASE=postgresql://tennis@%2Ftmp%2Ftennis-${place}/postgres")
endfunction()
