# awk -v FOLDER=... -f examples.awk PAGE
# Writes each example of a page into the file that its first line names, below FOLDER. If that line
# says "new in" before the file, the example goes below FOLDER/new.
/^```/ {
    inside = !inside
    first = inside
    file = ""
    next
}
first {
    first = 0
    if (match($0, /(\/\/|--) (new in )?(src|content)\/[a-z0-9_\/]+\.(h|cpp|xml)/)) {
        file = substr($0, RSTART + 3, RLENGTH - 3)
        sub(/^new in /, "new/", file)
        file = FOLDER "/" file
        folder = file
        sub(/\/[^\/]*$/, "", folder)
        system("mkdir -p " folder)
    }
}
file { print > file }
