# The target `resources` builds every module.
add_custom_target(resources)

# Compiles the files of a folder into the shared library NAME.so beside the programs. A program's own module bears the
# program's name, so the target has another.
function(zt_resource_module name folder)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${folder} ${folder}/*)
  set(out ${CMAKE_BINARY_DIR}/resources/${name}.S)
  set(text ".section .rodata\n.globl zt_resource_files\n.type zt_resource_files, @object\n")
  set(table "")
  set(index 0)
  set(depends)
  foreach(file ${files})
    set(path ${folder}/${file})
    list(APPEND depends ${path})
    string(APPEND text "n${index}: .asciz \"${file}\"\nb${index}: .incbin \"${path}\"\ne${index}: .byte 0\n")
    string(APPEND table ".quad n${index}\n.quad b${index}\n.quad e${index} - b${index}\n")
    math(EXPR index "${index} + 1")
  endforeach()
  # The table holds addresses, so it stands where the loader may write them.
  string(APPEND text ".section .data.rel.ro,\"aw\"\n.balign 8\nzt_resource_files:\n${table}.quad 0\n.quad 0\n.quad 0\n"
    ".size zt_resource_files, . - zt_resource_files\n.section .note.GNU-stack,\"\",@progbits\n")
  file(GENERATE OUTPUT ${out} CONTENT "${text}")
  add_library(resources_${name} SHARED ${out})
  add_dependencies(resources resources_${name})
  set_source_files_properties(${out} PROPERTIES GENERATED TRUE OBJECT_DEPENDS "${depends}")
  set_target_properties(resources_${name} PROPERTIES OUTPUT_NAME ${name} PREFIX "" LINKER_LANGUAGE CXX)
endfunction()
