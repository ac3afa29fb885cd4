#!/bin/sh
# A PostgreSQL server of our own, apart from any that the machine has, for tests and measurements:
#
#     tools/server/postgres.sh find                              whether there can be one here
#     tools/server/postgres.sh start FOLDER [-c fsync=off …]     prints its address
#     tools/server/postgres.sh kill FOLDER                       as when the power fails; `start` goes on where it was
#     tools/server/postgres.sh remove FOLDER
#
# Ends with 77 where PostgreSQL is not installed.
set -eu
command=$1
folder=${2-}
[ $# -lt 2 ] || shift 2

programs=$(ls -d /usr/lib/postgresql/*/bin 2>/dev/null | sort -V | tail -n 1)
[ -n "$programs" ] || programs=$(dirname "$(command -v pg_ctl || echo none)")
if [ ! -x "$programs/initdb" ]; then
    echo "PostgreSQL is not installed" >&2
    exit 77
fi

# It refuses to run as root.
if [ "$(id -u)" -eq 0 ] && ! id postgres >/dev/null 2>&1; then
    echo "There is no user postgres" >&2
    exit 77
fi
run()
{
    if [ "$(id -u)" -eq 0 ]; then
        (cd / && setpriv --reuid=postgres --regid=postgres --clear-groups env HOME=/ "$@")
    else
        "$@"
    fi
}

case $command in
start)
    if [ ! -f "$folder/PG_VERSION" ]; then
        mkdir -p "$folder"
        chmod 700 "$folder"
        [ "$(id -u)" -ne 0 ] || chown postgres:postgres "$folder"
        run "$programs/initdb" -D "$folder" -U tennis -A trust -E UTF8 --locale=C.UTF-8 --no-sync --no-instructions >/dev/null
    fi
    # Reached through a file in its folder alone. One that was left behind goes on.
    "$programs/pg_isready" -q -h "$folder" || run "$programs/pg_ctl" -D "$folder" -l "$folder/log" -w -s \
        -o "-c listen_addresses='' -c unix_socket_directories='$folder' -c max_connections=300 $*" start
    echo "postgresql://tennis@$(echo "$folder" | sed 's|/|%2F|g')/postgres"
    ;;
kill)
    server=$(head -n 1 "$folder/postmaster.pid")
    # All of it at once: what lived on would write into the files of the next one, which waits for none to be left.
    kill -STOP "$server"
    all="$server $(pgrep -P "$server")"
    kill -KILL $all
    for process in $all; do
        while readlink "/proc/$process/exe" >/dev/null; do sleep 0.02; done
    done
    rm "$folder/postmaster.pid" "$folder"/.s.PGSQL.*.lock
    ;;
remove)
    run "$programs/pg_ctl" -D "$folder" -m immediate -s stop || true
    rm -rf "$folder"
    ;;
esac
