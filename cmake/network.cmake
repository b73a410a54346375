target_link_libraries(network PUBLIC OpenSSL::SSL)
