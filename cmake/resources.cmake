# Compiles the text files of resources/NAME into the shared library NAME.
function(zt_resource_module name)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/resources/${name}
    ${CMAKE_SOURCE_DIR}/resources/${name}/*)
  set(out ${CMAKE_BINARY_DIR}/resources/${name}.S)
  set(text ".section .rodata\n.globl zt_resource_files\n.type zt_resource_files, @object\n")
  set(table "")
  set(index 0)
  set(depends)
  foreach(file ${files})
    set(path ${CMAKE_SOURCE_DIR}/resources/${name}/${file})
    list(APPEND depends ${path})
    string(APPEND text "n${index}: .asciz \"${file}\"\nb${index}: .incbin \"${path}\"\ne${index}: .byte 0\n")
    string(APPEND table ".quad n${index}\n.quad b${index}\n.quad e${index} - b${index}\n")
    math(EXPR index "${index} + 1")
  endforeach()
  # The table holds addresses, so it stands where the loader may write them.
  string(APPEND text ".section .data.rel.ro,\"aw\"\n.balign 8\nzt_resource_files:\n${table}.quad 0\n.quad 0\n.quad 0\n"
    ".size zt_resource_files, . - zt_resource_files\n.section .note.GNU-stack,\"\",@progbits\n")
  file(GENERATE OUTPUT ${out} CONTENT "${text}")
  add_library(${name} SHARED ${out})
  set_source_files_properties(${out} PROPERTIES GENERATED TRUE OBJECT_DEPENDS "${depends}")
  set_target_properties(${name} PROPERTIES PREFIX "" LINKER_LANGUAGE CXX)
endfunction()
