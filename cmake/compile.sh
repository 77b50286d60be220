#!/usr/bin/env bash
# Runs a compiler's command, in which warnings are errors. They stay errors only for .ci/run, which sets
# WARNINGS_FAIL: everybody else's source is then compiled once more with mere warnings, so that a newer compiler stops no
# build. As the command is the same for both, they share the built files and the compiler cache.
[[ -z ${WARNINGS_FAIL:-} ]] || exec "$@"

messages=$("$@" 2>&1)
result=$?
if [[ $result -eq 0 || $messages != *-Werror* ]]; then
    [[ -z $messages ]] || printf '%s\n' "$messages" >&2
    exit "$result"
fi
"$@" -Wno-error || exit

# With WARNINGS_FAIL, `build` in prepare.sh has these compiled again.
while [[ $1 != -o ]]; do shift; done
echo "$2" >>compiled-with-warnings
